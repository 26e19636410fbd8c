using Engine.Loop;
using Engine.Objects;
using Engine.Physics;
using Talvik.Common.Maths;
using Talvik.Stats;

namespace Talvik.Abilities;

/// <summary>Moves a body directly, not by walking. Walls, other bodies and the edge of the floor stop it.</summary>
internal static class Slide
{
    /// <summary>Rays are cast this high, above low things on the floor.</summary>
    private static readonly Vector3 AboveFloor = Vector3.UnitY;

    private const int Solid = ~(1 << 2);
    private const float FloorReach = 0.5f, Rounding = 0.02f, LongestStride = 0.2f;

    /// <summary>The point of the floor that is nearest to this one, if there is floor close by.</summary>
    public static Vector3? FindFloor(Vector3 point) =>
        GameLoop.Current.Crowd.Floor.TryNearest(point, FloorReach, out var floor) ? floor : null;

    /// <summary>Passes walls and others, but not the edge of the floor.</summary>
    public static void JumpTo(SceneObject body, Vector3 goal)
    {
        var from = body.Transform.Position;
        float length = Vector3.Distance(from, goal);
        var direction = (goal - from).SafeNormalise();
        float free = FreeOfEdges(from, direction, length);
        body.Transform.Position = FindFloor(goal) ?? (free < length ? from + direction * free : goal);
    }

    /// <returns>False if something was in the way.</returns>
    public static bool MoveTo(SceneObject body, Vector3 goal)
    {
        var from = body.Transform.Position;
        float length = Vector3.Distance(from, goal);
        var direction = (goal - from).SafeNormalise();
        float free = MathF.Min(FreeOfBodies(body, from, direction, length), FreeOfEdges(from, direction, length));
        body.Transform.Position = free < length ? from + direction * free : goal;
        return free >= length;
    }

    /// <summary>The distance that the body can move before it touches another.</summary>
    private static float FreeOfBodies(SceneObject body, Vector3 from, Vector3 direction, float length)
    {
        if (direction == Vector3.Zero) return length;
        float radius = body.Get<CapsuleCollider>()?.Radius ?? 0;
        var hits = new List<RayHit>();
        GameLoop.Current.Contacts.CastAll(from + AboveFloor, direction, length + radius, hits, Solid);
        foreach (var hit in hits)
            if (hit.Collider.Object.GetAbove<BaseStats>()?.Object != body) return MathF.Max(0, hit.Distance - radius);
        return length;
    }

    /// <summary>The distance to the edge of the floor. A body that starts off the floor is not limited.</summary>
    private static float FreeOfEdges(Vector3 from, Vector3 direction, float length)
    {
        var floor = GameLoop.Current.Crowd.Floor;
        if (!floor.TryNearest(from, FloorReach, out _)) return length;
        float free = 0;
        while (free < length)
        {
            float next = MathF.Min(length, free + LongestStride);
            var place = from + direction * next;
            if (!floor.TryNearest(place, FloorReach, out var nearest)
                || Vector2.Distance(place.ToVector2XZ(), nearest.ToVector2XZ()) > Rounding) return free;
            free = next;
        }
        return length;
    }
}
