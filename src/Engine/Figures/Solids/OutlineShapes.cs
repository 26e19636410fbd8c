/*
 * Makes outlines (star, disc, rectangle) and turns an outline into a solid, either a one-sided
 * mark or a slab with chamfered edges. Both solids first bring the outline into counter-clockwise
 * order, on which the outward normals in Rim depend. Slab lets Rim work out the corners, lays four
 * points for each of its entries, and fills front and back with the triangles of the inner
 * outline.
 */
namespace Engine.Figures.Solids;

/// <summary>Shapes cut out of a plane: slabs with a thickness, and painted marks without one.</summary>
public static class OutlineShapes
{
    /// <summary>
    /// Corners alternate between the outer and the inner radius, starting with a tip at the top: 5
    /// points make 10 corners, 36 degrees apart.
    /// </summary>
    public static List<Vector2> Star(int points, float outer, float inner) =>
        [.. Enumerable.Range(0, points * 2)
            .Select(i => Round(MathF.PI * i / points, i % 2 == 0 ? outer : inner, i % 2 == 0 ? outer : inner))];

    /// <summary>
    /// Width and height are radii here, while Rectangle takes full sizes. The half step puts an
    /// edge at the top instead of a corner.
    /// </summary>
    public static List<Vector2> Disc(float width, float height, int corners) =>
        [.. Enumerable.Range(0, corners).Select(i => Round(MathF.Tau * (i + 0.5f) / corners, width, height))];

    public static List<Vector2> Rectangle(float width, float height) =>
        [new(-width / 2, -height / 2), new(width / 2, -height / 2), new(width / 2, height / 2), new(-width / 2, height / 2)];

    /// <summary>A painted mark: one side only; lies in x and y and looks along -z.</summary>
    public static Solid Flat(List<Vector2> outline)
    {
        outline = CounterClockwise(outline);
        float low = outline.Min(p => p.Y), high = outline.Max(p => p.Y);
        var solid = new Solid();
        // Points go in by the order of the outline, so the indices of the triangulation fit the
        // solid unchanged.
        foreach (var p in outline) solid.Add(new Vector3(p, 0), -Vector3.UnitZ, high > low ? (p.Y - low) / (high - low) : 0);
        foreach (var (a, b, c) in Triangulation.Of(outline)) solid.AddTriangle(a, b, c);
        return solid;
    }

    /// <summary>The outline in x and y, the depth centred along z, all edges chamfered.</summary>
    public static Solid Slab(List<Vector2> outline, float depth, float bevel)
    {
        outline = CounterClockwise(outline);
        // Two chamfers share the depth, so each gets at most 45%: a depth of 0.1 keeps at least
        // 0.01 of straight side.
        bevel = MathF.Min(bevel, depth * 0.45f);
        float half = depth / 2, low = outline.Min(p => p.Y), high = outline.Max(p => p.Y);
        float Along(Vector2 p) => high > low ? (p.Y - low) / (high - low) : 0;

        var rim = Rim(outline, bevel);
        var solid = new Solid();
        foreach (var (point, normal, inner) in rim)
        {
            // Four points for each rim entry, in an order the index sums below rely on: side
            // front, side back, front face, back face.
            solid.Add(new Vector3(point, half - bevel), new Vector3(normal, 0), Along(point));
            solid.Add(new Vector3(point, -half + bevel), new Vector3(normal, 0), Along(point));
            solid.Add(new Vector3(inner, half), Vector3.UnitZ, Along(inner));
            solid.Add(new Vector3(inner, -half), -Vector3.UnitZ, Along(inner));
        }
        for (int i = 0; i < rim.Count; i++)
        {
            // The last entry joins up with the first again.
            int a = i * 4, b = (i + 1) % rim.Count * 4;
            // The side wall first, then the chamfers to the front and to the back face.
            solid.AddQuad(a, a + 1, b + 1, b);
            solid.AddQuad(a, b, b + 2, a + 2);
            solid.AddQuad(a + 1, b + 1, b + 3, a + 3);
        }
        foreach (var (a, b, c) in Triangulation.Of([.. rim.Select(r => r.Inner)]))
        {
            // An inner point with index a sits at a * 4 + 2 on the front and a * 4 + 3 on the
            // back.
            solid.AddTriangle(a * 4 + 2, b * 4 + 2, c * 4 + 2);
            solid.AddTriangle(a * 4 + 3, b * 4 + 3, c * 4 + 3);
        }
        return solid;
    }

    /// <summary>For every corner: the outer points, their normals, and the points of the front face behind the chamfer.</summary>
    private static List<(Vector2 Point, Vector2 Normal, Vector2 Inner)> Rim(List<Vector2> outline, float bevel)
    {
        // In radians, about 34 degrees. The corners of a 12-sided disc turn by 30 and share one
        // soft normal; those of an 8-sided one turn by 45 and are cut.
        const float Shallow = 0.6f;
        var rim = new List<(Vector2, Vector2, Vector2)>();
        for (int i = 0; i < outline.Count; i++)
        {
            Vector2 here = outline[i], before = outline[(i + outline.Count - 1) % outline.Count], after = outline[(i + 1) % outline.Count];
            float l0 = Vector2.Distance(before, here), l1 = Vector2.Distance(after, here);
            // The normal is the direction turned to the right, which points outwards only on a
            // counter-clockwise outline: the bottom edge runs along +x and gets -y.
            Vector2 d0 = (here - before) / l0, d1 = (after - here) / l1, n0 = new(d0.Y, -d0.X), n1 = new(d1.Y, -d1.X);
            var middle = Vector2.Normalize(n0 + n1);
            float turn = MathF.Acos(Math.Clamp(Vector2.Dot(d0, d1), -1, 1));
            if (turn < Shallow)
            {
                rim.Add((here, middle, here - middle * bevel));
            }
            else if (d0.X * d1.Y - d0.Y * d1.X < 0) // a corner that points inwards
            {
                // The division keeps the inner point a full bevel away from both edges: at a right
                // angle the dot is 0.71, so it moves by 1.41 bevels. The floor of 0.3 stops it
                // from running far off in narrow notches.
                var inner = here - middle * (bevel / MathF.Max(0.3f, Vector2.Dot(middle, n0)));
                // The same place twice, once with the normal of each edge, keeps the crease hard.
                rim.Add((here, n0, inner));
                rim.Add((here, n1, inner));
            }
            else // sharp tips need a cut of at least bevel / tan(half the angle), or the inner points cross over
            {
                float tan = MathF.Tan((MathF.PI - turn) / 2);
                // At most 42% of the shorter edge, so the cuts from both its ends cannot meet.
                float cut = MathF.Min(MathF.Max(bevel, bevel / tan * 1.05f), MathF.Min(l0, l1) * 0.42f);
                // Shrinks along when the cut was limited: a tip of 36 degrees with edges of 0.1
                // and bevel 0.02 wants a cut of 0.065, gets 0.042, and is inset by only 0.013.
                float inset = MathF.Min(bevel, cut * tan * 0.95f);
                Vector2 p0 = here - d0 * cut, p1 = here + d1 * cut;
                rim.Add((p0, n0, p0 - n0 * inset));
                rim.Add((p1, n1, p1 - n1 * inset));
            }
        }
        return rim;
    }

    /// <summary>
    /// Angle 0 is the top and angles grow clockwise, so Star and Disc come out clockwise and are
    /// reversed before use.
    /// </summary>
    private static Vector2 Round(float angle, float width, float height) => new(MathF.Sin(angle) * width, MathF.Cos(angle) * height);

    private static List<Vector2> CounterClockwise(List<Vector2> outline)
    {
        // Twice the signed area; only its sign matters. Reversing makes a new list and leaves the
        // caller's alone.
        float area = 0;
        for (int i = 0; i < outline.Count; i++)
        {
            Vector2 a = outline[i], b = outline[(i + 1) % outline.Count];
            area += a.X * b.Y - b.X * a.Y;
        }
        return area < 0 ? [.. Enumerable.Reverse(outline)] : outline;
    }
}
