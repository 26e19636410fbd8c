using Engine.Loop;
using Talvik.Common.Maths;

namespace Talvik.Parties;

/// <summary>
/// Places around somebody who lies there: beside and behind them as the player looks, so that everybody is seen, and nobody stands in anybody.
/// </summary>
internal static class Gathering
{
    /// <summary>Metres between the edge of the one in the middle and each place.</summary>
    private const float Distance = 1.2f;

    /// <summary>The part of a circle that they take, and how far that may be turned where there is no floor.</summary>
    private const float Arc = 210, FurthestTurn = 90, Turn = 15;

    /// <summary>Metres by which a place may miss the floor.</summary>
    private const float Near = 0.3f;

    /// <param name="ahead">Where the player looks, on the floor.</param>
    /// <returns>One place for each, from the player's left to the right.</returns>
    public static Vector3[] Around(Vector3 middle, float radius, int count, Vector2 ahead)
    {
        for (float turn = 0; turn <= FurthestTurn; turn += Turn)
            foreach (float side in (ReadOnlySpan<float>)[turn, -turn])
                if (Places(side) is var places && Array.TrueForAll(places, IsFloor)) return places;
        return Array.ConvertAll(Places(turn: 0), static place =>
            GameLoop.Current.Crowd.Floor.TryNearest(place, float.MaxValue, out var nearest) ? nearest : place);

        Vector3[] Places(float turn) => [.. Enumerable.Range(0, count).Select(i =>
        {
            float angle = turn + Arc * (0.5f - (i + 0.5f) / count); // from straight behind, to the left
            var way = VectorUtils.UnitVector2(MathF.Atan2(ahead.Y, ahead.X) + float.DegreesToRadians(angle));
            return middle + ((radius + Distance) * way).ToVector3XZ();
        })];

        static bool IsFloor(Vector3 place) => GameLoop.Current.Crowd.Floor.TryNearest(place, Near, out _);
    }
}
