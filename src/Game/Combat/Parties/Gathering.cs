using Engine.Loop;
using Talvik.Common.Maths;

namespace Talvik.Parties;

/// <summary>
/// Places around somebody who lies there: beside and behind them as the player looks, so that everybody is seen, and nobody stands in anybody.
/// </summary>
internal static class Gathering
{
    /// <summary>Metres between the edge of the one in the middle and each place.</summary>
    public const float Distance = 1.6f;

    /// <summary>The part of a circle that they take, and how far that may be turned where there is no floor.</summary>
    private const float Arc = 210, FurthestTurn = 90, Turn = 15;

    /// <summary>Metres by which a place may miss the floor.</summary>
    private const float Near = 0.3f;

    /// <summary>Where the fallen lie: degrees from straight behind, metres from the edge of the one in the middle, and metres for each.</summary>
    private const float Side = 125, Wide = 3, BodyLength = 1.7f;

    /// <summary>How far around the middle somebody looks ahead on their way, in degrees, and which part of the distance they keep from it.</summary>
    private const float Step = 45, Keeps = 0.8f;

    /// <returns>Where to go next on the way to such a place, so that nobody walks through the one in the middle.</returns>
    public static Vector3 WayRound(Vector3 middle, Vector3 from, Vector3 place)
    {
        Vector2 here = (from - middle).ToVector2XZ(), there = (place - middle).ToVector2XZ(), way = there - here;
        float part = Math.Clamp(-Vector2.Dot(here, way) / MathF.Max(way.LengthSquared(), float.Epsilon), 0, 1);
        if ((here + part * way).Length() >= Keeps * MathF.Min(here.Length(), there.Length())) return place;
        float side = here.X * there.Y - here.Y * there.X < 0 ? -Step : Step;
        var next = VectorUtils.UnitVector2(MathF.Atan2(here.Y, here.X) + float.DegreesToRadians(side));
        return middle + (there.Length() * next).ToVector3XZ();
    }

    /// <param name="index">How many lie there already.</param>
    /// <param name="ahead">Where the player looks, on the floor.</param>
    /// <returns>Where a hero can lie: before the others and wide of the one in the middle, on the left and on the right in turn.</returns>
    public static Vector3 Aside(Vector3 middle, float radius, int index, Vector2 ahead)
    {
        float angle = MathF.Atan2(ahead.Y, ahead.X) + float.DegreesToRadians(index % 2 == 0 ? Side : -Side);
        float distance = radius + Wide + index / 2 * BodyLength;
        var place = middle + (distance * VectorUtils.UnitVector2(angle)).ToVector3XZ();
        return GameLoop.Current.Crowd.Floor.TryNearest(place, float.MaxValue, out var nearest) ? nearest : place;
    }

    /// <param name="ahead">Where the player looks, on the floor.</param>
    /// <returns>One place for each, from the player's left to the right.</returns>
    public static Vector3[] Around(Vector3 middle, float radius, int count, Vector2 ahead)
    {
        var floor = GameLoop.Current.Crowd.Floor;
        for (float turn = 0; turn <= FurthestTurn; turn += Turn)
            foreach (float side in (ReadOnlySpan<float>)[turn, -turn])
                if (Places(side) is var places && Array.TrueForAll(places, place => floor.TryNearest(place, Near, out _))) return OnFloor(places);
        return OnFloor(Places(turn: 0));

        Vector3[] Places(float turn) => [.. Enumerable.Range(0, count).Select(i =>
        {
            float angle = turn + Arc * (0.5f - (i + 0.5f) / count); // from straight behind, to the left
            var way = VectorUtils.UnitVector2(MathF.Atan2(ahead.Y, ahead.X) + float.DegreesToRadians(angle));
            return middle + ((radius + Distance) * way).ToVector3XZ();
        })];

        Vector3[] OnFloor(Vector3[] places) =>
            Array.ConvertAll(places, place => floor.TryNearest(place, float.MaxValue, out var nearest) ? nearest : place);
    }
}
