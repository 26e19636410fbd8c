/*
 * Sweeps an ellipse along a line of points and lets Solid.AddGrid join the rows. Rows gives each
 * point a frame, across and up, carried over from the point before, so the points have to be taken
 * in order. Make then only places the columns around each row. An open line gets two more rows at
 * either end, a closed one its first row again.
 */
namespace Engine.Figures.Solids;

/// <summary>A round or flattened rope through points: limbs, locks of hair, handles. Open ends are half balls.</summary>
public static class TubeShape
{
    private readonly record struct Row(Vector3 Centre, Vector3 Across, Vector3 Up, float Radius, Vector3 Cap, float Side, float Along);

    public static Solid Make(List<(Vector3 Point, float Radius)> line, int columns, float flat, bool closed, Vector3? up)
    {
        var rows = Rows(line, closed, up);
        var solid = new Solid();
        solid.AddGrid(columns, rows.Count, (column, row) =>
        {
            var r = rows[row];
            float around = MathF.Tau * column / columns, cos = MathF.Cos(around), sin = MathF.Sin(around);
            var normal = Vector3.Normalize(r.Across * cos * flat + r.Up * sin) * r.Side + r.Cap;
            return (r.Centre + r.Across * cos * r.Radius + r.Up * sin * r.Radius * flat, Vector3.Normalize(normal), r.Along);
        });
        return solid;
    }

    private static List<Row> Rows(List<(Vector3 Point, float Radius)> line, bool closed, Vector3? up)
    {
        int count = line.Count;
        Vector3 Way(int i) => Vector3.Normalize(closed
            ? line[(i + 1) % count].Point - line[(i + count - 1) % count].Point
            : line[Math.Min(i + 1, count - 1)].Point - line[Math.Max(i - 1, 0)].Point);

        Vector3 across = FirstAcross(Way(0), up), over = Vector3.Cross(Way(0), across);
        var rows = new List<Row>();
        for (int i = 0; i < count; i++)
        {
            var way = Way(i);
            var carried = across - way * Vector3.Dot(across, way); // so that the rope does not twist
            across = Vector3.Normalize(carried.LengthSquared() > 1e-6f ? carried : Vector3.Cross(over, way)); // a square loop's corner eats it up
            over = Vector3.Cross(way, across);
            var row = new Row(line[i].Point, across, over, line[i].Radius, default, 1,
                i / (float)(closed ? count : count - 1));
            // The tip comes before its inner ring here and after it at the far end, so that rows
            // follow the rope without folding back.
            if (i == 0 && !closed) rows.AddRange([CapRow(row, -way, 1), CapRow(row, -way, 0.55f)]);
            rows.Add(row);
            if (i == count - 1 && !closed) rows.AddRange([CapRow(row, way, 0.55f), CapRow(row, way, 1)]);
        }
        // AddGrid closes columns but not rows, so the first row must come again to join the last
        // point to it. Along is 1 there, not 0, to keep the last stretch rising.
        if (closed) rows.Add(rows[0] with { Along = 1 });
        return rows;
    }

    private static Row CapRow(Row end, Vector3 outwards, float height)
    {
        // Height 0.55 leaves 0.835 of the radius. Height 1 leaves 0: the row shrinks to one point
        // whose normal is Cap alone, and AddGrid leaves out the triangles without width.
        float side = MathF.Sqrt(1 - height * height);
        return end with
        {
            Centre = end.Centre + outwards * end.Radius * height * 0.98f,
            Radius = end.Radius * side,
            Cap = outwards * height,
            Side = side
        };
    }

    private static Vector3 FirstAcross(Vector3 way, Vector3? wanted)
    {
        var up = wanted ?? Vector3.UnitY;
        // Within about 26 degrees of the way the cross product gets short and unsteady, so another
        // axis steps in. A rope straight up with nothing wanted takes UnitZ and starts with -X as
        // across.
        if (MathF.Abs(Vector3.Dot(way, up)) > 0.9f) up = wanted != null ? Vector3.UnitX : Vector3.UnitZ;
        return Vector3.Normalize(Vector3.Cross(up, way));
    }
}
