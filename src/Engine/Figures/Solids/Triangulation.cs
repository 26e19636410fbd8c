/*
 * Cuts an outline into index triples by clipping ears. Of keeps the indices of the corners still
 * uncut, and in each round RoundestEar picks the convex, empty corner whose triangle is nearest to
 * equilateral; that corner then goes. Corners must run counter-clockwise with Y up, because only a
 * positive Cross counts as convex.
 */
namespace Engine.Figures.Solids;

/// <summary>Cuts a polygon into triangles by clipping its roundest ear again and again.</summary>
public static class Triangulation
{
    public static List<(int A, int B, int C)> Of(List<Vector2> points)
    {
        var triangles = new List<(int, int, int)>();
        var left = Enumerable.Range(0, points.Count).ToList();
        // Each round removes one corner, ear or not, so the loop ends: n points give at most n - 2
        // triangles, and fewer than three give none.
        while (left.Count > 3)
        {
            int ear = RoundestEar(points, left);
            if (ear >= 0) triangles.Add(Ear(left, ear));
            left.RemoveAt(Math.Max(ear, 0)); // without an ear the outline crosses itself: go on with what is left
        }
        if (left.Count == 3) triangles.Add((left[0], left[1], left[2]));
        return triangles;
    }

    private static (int, int, int) Ear(List<int> left, int i) =>
        (left[(i + left.Count - 1) % left.Count], left[i], left[(i + 1) % left.Count]);

    private static int RoundestEar(List<Vector2> points, List<int> left)
    {
        int best = -1;
        float bestRoundness = -1;
        for (int i = 0; i < left.Count; i++)
        {
            var (ia, ib, ic) = Ear(left, i);
            Vector2 a = points[ia], b = points[ib], c = points[ic];
            float area = Cross(a, b, c);
            if (area <= 1e-10f || left.Any(k => points[k] != a && points[k] != b && points[k] != c && Inside(points[k], a, b, c))) continue;
            // Cross is twice the area: an equilateral triangle scores about 0.29, a right one with
            // equal legs 0.25, a sliver almost 0.
            float roundness =
                area / (1e-6f + Vector2.DistanceSquared(a, c) + Vector2.DistanceSquared(a, b) + Vector2.DistanceSquared(b, c));
            if (roundness <= bestRoundness) continue;
            bestRoundness = roundness;
            best = i;
        }
        return best;
    }

    private static bool Inside(Vector2 p, Vector2 a, Vector2 b, Vector2 c) =>
        Cross(a, b, p) >= 0 && Cross(b, c, p) >= 0 && Cross(c, a, p) >= 0;

    private static float Cross(Vector2 a, Vector2 b, Vector2 c) => (b.X - a.X) * (c.Y - a.Y) - (b.Y - a.Y) * (c.X - a.X);
}
