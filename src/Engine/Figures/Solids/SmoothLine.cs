/*
 * Puts extra points between given ones, so that a coarse outline or tube path becomes a curve.
 * Each stretch between two neighbours is mixed from four points by Weights, and the given points
 * themselves stay on the line. An open line gets its last point added at the end; a closed one
 * doesn't repeat its first.
 */
namespace Engine.Figures.Solids;

/// <summary>Smooth lines through given points (Catmull-Rom).</summary>
public static class SmoothLine
{
    public static List<Vector2> Through(List<Vector2> points, int steps, bool closed)
    {
        int count = points.Count;
        // A closed line wraps round, also for -1; an open one lets its end points stand in for the
        // neighbours they lack.
        Vector2 At(int i) => closed ? points[(i + count) % count] : points[Math.Clamp(i, 0, count - 1)];
        var line = new List<Vector2>();
        // Four points with 3 steps give 10 points open and 12 closed.
        for (int i = 0; i < (closed ? count : count - 1); i++)
            for (int step = 0; step < steps; step++)
            {
                var (w0, w1, w2, w3) = Weights(step / (float)steps);
                line.Add(At(i - 1) * w0 + At(i) * w1 + At(i + 1) * w2 + At(i + 2) * w3);
            }
        if (!closed) line.Add(points[^1]);
        return line;
    }

    /// <summary>The same with a radius at every point, which changes evenly between them.</summary>
    public static List<(Vector3 Point, float Radius)> Through(List<Vector3> points, List<float> radii, int steps, bool closed)
    {
        int count = points.Count;
        var line = new List<(Vector3, float)>();
        // A straight piece is divided evenly; the weights would bunch the points towards the ends,
        // with the first quarter at 0.20.
        if (count == 2 && !closed)
        {
            for (int step = 0; step <= steps; step++)
            {
                float t = step / (float)steps;
                line.Add((Vector3.Lerp(points[0], points[1], t), radii[0] + (radii[^1] - radii[0]) * t));
            }
            return line;
        }
        Vector3 At(int i) => closed ? points[(i + count) % count] : points[Math.Clamp(i, 0, count - 1)];
        // With too few radii an open line holds the last one, while a closed line starts over with
        // the first.
        float RadiusAt(int i) => closed ? radii[i % count % radii.Count] : radii[Math.Clamp(i, 0, radii.Count - 1)];
        for (int i = 0; i < (closed ? count : count - 1); i++)
            for (int step = 0; step < steps; step++)
            {
                float t = step / (float)steps;
                var (w0, w1, w2, w3) = Weights(t);
                // Radii change in a straight line, so they never swing beyond the two given values
                // as the curve may.
                line.Add(
                    (At(i - 1) * w0 + At(i) * w1 + At(i + 1) * w2 + At(i + 2) * w3, RadiusAt(i) + (RadiusAt(i + 1) - RadiusAt(i)) * t));
            }
        if (!closed) line.Add((points[^1], radii[Math.Min(count, radii.Count) - 1]));
        return line;
    }

    /// <summary>
    /// The weights add up to 1. At t = 0 they are 0, 1, 0, 0, which is why the line meets the given
    /// points; at 0.5 they are -0.0625, 0.5625, 0.5625, -0.0625, and the negative ones let it bulge
    /// past a corner.
    /// </summary>
    private static (float, float, float, float) Weights(float t)
    {
        float t2 = t * t, t3 = t2 * t;
        return (0.5f * (-t + 2 * t2 - t3), 0.5f * (2 - 5 * t2 + 3 * t3), 0.5f * (t + 4 * t2 - 3 * t3), 0.5f * (t3 - t2));
    }
}
