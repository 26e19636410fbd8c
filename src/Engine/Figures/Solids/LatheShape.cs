namespace Engine.Figures.Solids;

/// <summary>An outline turned around the y axis. The outline runs from the axis at the bottom to the axis at the top.</summary>
public static class LatheShape
{
    public static Solid Make(List<Vector2> outline, float bevel, int columns)
    {
        var edge = RoundCorners(outline, bevel);
        float low = outline.Min(p => p.Y), high = outline.Max(p => p.Y);
        var solid = new Solid();
        solid.AddGrid(columns, edge.Count, (column, row) =>
        {
            float around = MathF.Tau * (column + 0.5f) / columns, sin = MathF.Sin(around), cos = MathF.Cos(around);
            var (point, normal) = edge[row];
            float radius = MathF.Max(point.X, 0);
            // the tiny lift keeps a normal alive where the outline runs along the axis
            var turned = Vector3.Normalize(new Vector3(normal.X * sin, normal.Y + 1e-6f, normal.X * cos));
            return (new Vector3(sin * radius, point.Y, cos * radius), turned, high > low ? (point.Y - low) / (high - low) : 0);
        });
        return solid;
    }

    /// <summary>Shallow corners share one normal; sharp ones become chamfers whose normals belong to the flat sides.</summary>
    private static List<(Vector2 Point, Vector2 Normal)> RoundCorners(List<Vector2> outline, float bevel)
    {
        const float Sharp = 35;
        var edge = new List<(Vector2, Vector2)> { (outline[0], Right(outline[0], outline[1])) };
        for (int i = 1; i < outline.Count - 1; i++)
        {
            Vector2 before = outline[i - 1], here = outline[i], after = outline[i + 1];
            Vector2 n0 = Right(before, here), n1 = Right(here, after);
            float angle = float.RadiansToDegrees(MathF.Acos(Math.Clamp(Vector2.Dot(n0, n1), -1, 1)));
            if (angle < Sharp)
            {
                edge.Add((here, Vector2.Normalize(n0 + n1)));
                continue;
            }
            float l0 = Vector2.Distance(before, here), l1 = Vector2.Distance(after, here);
            float cut = MathF.Min(bevel, MathF.Min(l0, l1) * 0.45f);
            Vector2 back = (before - here) / l0 * cut, ahead = (after - here) / l1 * cut;
            edge.Add((here + back, n0));
            if (cut > 0.05f) edge.Add((here + (back + ahead) * 0.3f, Vector2.Normalize(n0 + n1)));
            edge.Add((here + ahead, n1));
        }
        edge.Add((outline[^1], Right(outline[^2], outline[^1])));
        return edge;
    }

    private static Vector2 Right(Vector2 from, Vector2 to)
    {
        var way = Vector2.Normalize(to - from);
        return new Vector2(way.Y, -way.X);
    }
}
