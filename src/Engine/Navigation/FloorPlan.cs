using Clipper2Lib;

namespace Engine.Navigation;

/// <summary>Cuts the room that a walker's middle may use, and divides it into triangles.</summary>
internal static class FloorPlan
{
    /// <summary>Clipper counts in whole steps. A power of two, so that corners are exact as 32-bit floats.</summary>
    private const double StepsPerMetre = 1024;
    private const double RoundingError = 0.02 * StepsPerMetre;
    private const int Attempts = 10;

    public static Triangle[] Divide(IEnumerable<Vector2[]> floor, IEnumerable<Vector2[]> obstacles, float walkerRadius)
    {
        double radius = walkerRadius * StepsPerMetre;
        var room = Grow(Clipper.Union(ToPaths(floor), FillRule.NonZero), -radius);
        var free = Clipper.Difference(room, Grow(ToPaths(obstacles), radius), FillRule.NonZero);
        if (free.Count == 0) return [];

        // Where corners touch, the division now and then covers too much or fails. A hair less floor, seen from another side, mends it.
        for (int attempt = 0; attempt < Attempts; attempt++)
        {
            var shape = attempt == 0 ? free : Clipper.InflatePaths(free, -4 * attempt, JoinType.Miter, EndType.Polygon);
            bool turned = attempt % 2 == 1;
            if (turned) shape = Turn(shape, 1);
            if (Clipper.Triangulate(shape, out var pieces) == TriangulateResult.success && Covers(pieces, shape))
                return ToTriangles(turned ? Turn(pieces, -1) : pieces);
        }
        throw new InvalidOperationException("This floor cannot be divided into triangles.");
    }

    private static Paths64 Grow(Paths64 shapes, double by) =>
        Clipper.InflatePaths(shapes, by, JoinType.Round, EndType.Polygon, arcTolerance: RoundingError);

    private static bool Covers(Paths64 pieces, Paths64 shape)
    {
        double covered = 0;
        foreach (var piece in pieces) covered += Math.Abs(Clipper.Area(piece));
        double whole = Clipper.Area(shape);
        return Math.Abs(covered - whole) <= 1e-6 * whole;
    }

    private static Paths64 ToPaths(IEnumerable<Vector2[]> shapes)
    {
        var paths = new Paths64();
        foreach (var shape in shapes)
        {
            var path = new Path64(shape.Length);
            foreach (var corner in shape) path.Add(new Point64(corner.X * StepsPerMetre, corner.Y * StepsPerMetre));
            if (!Clipper.IsPositive(path)) path.Reverse(); // the other way round it would count as a hole
            paths.Add(path);
        }
        return paths;
    }

    private static Paths64 Turn(Paths64 paths, int quarter)
    {
        var turned = new Paths64(paths.Count);
        foreach (var path in paths)
        {
            var to = new Path64(path.Count);
            foreach (var point in path) to.Add(new Point64(-quarter * point.Y, quarter * point.X));
            turned.Add(to);
        }
        return turned;
    }

    private static Triangle[] ToTriangles(Paths64 pieces)
    {
        var triangles = new List<Triangle>(pieces.Count);
        foreach (var piece in pieces)
        {
            double area = Clipper.Area(piece);
            if (area == 0) continue;
            var (a, b, c) = (ToGround(piece[0]), ToGround(piece[1]), ToGround(piece[2]));
            triangles.Add(area > 0 ? new Triangle(a, b, c) : new Triangle(a, c, b));
        }
        return [.. triangles];
    }

    private static Vector2 ToGround(Point64 point) => new((float)(point.X / StepsPerMetre), (float)(point.Y / StepsPerMetre));
}
