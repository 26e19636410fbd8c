using Engine.Loop;
using Engine.Physics;
using Talvik.Common.Maths;
using Talvik.Entities;
using Talvik.Stats;

namespace Talvik.Abilities;

/// <summary>Slides somebody over the floor against their will. Walls, others and the edge of the floor stop them.</summary>
internal static class Push
{
    /// <summary>Rays go above what lies about on the floor.</summary>
    private static readonly Vector3 AboveFloor = Vector3.UnitY;

    private const int Solid = ~(1 << 2);
    private const float FloorReach = 0.5f, Rounding = 0.02f, LongestStride = 0.2f;

    private static readonly List<RayHit> Hits = [];

    /// <summary>Pushes those who can be pushed. Without a duration they are there at once.</summary>
    public static void Launch(BaseStats target, Vector3 end, float duration)
    {
        if (target.GetStatValue(Stat.Sturdy) > 0) return;
        end.Y = target.Transform.Position.Y;
        if (duration > 0) Slide(target, end, duration).Detach();
        else MoveTo(target, end);
    }

    private static async Task Slide(BaseStats target, Vector3 end, float duration)
    {
        target.Object.Get<CharacterMovement>()?.LockMovement(duration);
        var start = target.Transform.Position;
        for (float time = 0; time < duration; time += GameTime.Delta)
        {
            if (!MoveTo(target, Vector3.Lerp(start, end, time / duration))) return;
            await Wait.NextFrame();
            if (target.IsDestroyed) return;
        }
        MoveTo(target, end);
    }

    /// <returns>False if something was in the way.</returns>
    private static bool MoveTo(BaseStats target, Vector3 goal)
    {
        var from = target.Transform.Position;
        float length = Vector3.Distance(from, goal);
        var direction = (goal - from).SafeNormalise();
        float free = MathF.Min(FreeOfBodies(target, from, direction, length), FreeOfEdges(from, direction, length));
        target.Transform.Position = free < length ? from + direction * free : goal;
        return free >= length;
    }

    /// <summary>How far it is until the body touches another.</summary>
    private static float FreeOfBodies(BaseStats target, Vector3 from, Vector3 direction, float length)
    {
        if (direction == Vector3.Zero) return length;
        float radius = target.Object.Get<CapsuleCollider>()?.Radius ?? 0;
        GameLoop.Current.Contacts.CastAll(from + AboveFloor, direction, length + radius, Hits, Solid);
        foreach (var hit in Hits)
            if (hit.Collider.Object.GetAbove<BaseStats>() != target) return MathF.Max(0, hit.Distance - radius);
        return length;
    }

    /// <summary>How far there is floor. Where there was none to begin with it makes no difference.</summary>
    private static float FreeOfEdges(Vector3 from, Vector3 direction, float length)
    {
        var floor = GameLoop.Current.Crowd.Floor;
        if (!floor.TryNearest(from, FloorReach, out _)) return length;
        float free = 0;
        while (free < length)
        {
            float next = MathF.Min(length, free + LongestStride);
            var place = from + direction * next;
            if (!floor.TryNearest(place, FloorReach, out var nearest) || Vector2.Distance(place.ToVector2XZ(), nearest.ToVector2XZ()) > Rounding) return free;
            free = next;
        }
        return length;
    }
}
