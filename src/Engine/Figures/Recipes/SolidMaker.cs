/*
 * Turns one line of a recipe into a solid: Make picks a builder by the kind of the line, the
 * builder reads the fields with a default for those left out, and a shape class makes the points.
 * Detail enters through Segments, through the steps of a tube and through the smoothing in
 * Outline; the cells of a box are taken as given. An unknown kind or an outline with too few
 * points ends in a RecipeException.
 */
using Engine.Figures.Solids;

namespace Engine.Figures.Recipes;

/// <summary>Turns the fields of a line into a solid. Detail multiplies all segment counts.</summary>
public sealed class SolidMaker(float detail)
{
    public Solid Make(Fields f) => f.Kind switch
    {
        "ball" => Ball(f),
        "cap" => Cap(f),
        "band" => Band(f),
        "box" => BoxShape.Make(f.Vector("size", new(0.1f)), Bevel(f), Math.Max(1, f.Whole("sub", 1))),
        "cyl" => Cylinder(f),
        "lathe" => LatheShape.Make(Outline(f, "prof", closed: false), Bevel(f), Segments(f, 0, 18)),
        "slab" => OutlineShapes.Slab(Outline(f, "poly", closed: true), f.Number("d", 0.1f), Bevel(f)),
        "star" => OutlineShapes.Slab(OutlineShapes.Star(f.Whole("n", 5), f.Number("R", 0.1f), f.Number("r", 0.05f)),
            f.Number("d", 0.03f), Bevel(f)),
        "tube" => Tube(f),
        "ring" => Ring(f),
        "flat" => OutlineShapes.Flat(FlatOutline(f)),
        _ => throw new RecipeException($"unknown shape '{f.Kind}'"),
    };

    public static Superball BallOf(Fields f, float radius) => new(f.Vector("r", new(radius)), f.Number("e", 2));

    private static float Bevel(Fields f) => f.Number("b", 0.02f);

    /// <summary>
    /// Takes the number at this place in seg, or the usual one where seg is missing or too short.
    /// Both are scaled by detail, and 3 is the least that still encloses a space: 8 at detail 0.3
    /// gives 2.4, rounds to 2 and becomes 3.
    /// </summary>
    private int Segments(Fields f, int index, float usual)
    {
        float[] given = f.Has("seg") ? f.List("seg") : [];
        return Math.Max(3, (int)MathF.Round((index < given.Length ? given[index] : usual) * detail));
    }

    private Solid Ball(Fields f)
    {
        var ball = BallOf(f, 0.1f);
        float largest = MathF.Max(ball.Radius.X, MathF.Max(ball.Radius.Y, ball.Radius.Z));
        // Bigger balls get more columns. The usual rows are six tenths of them in whole numbers,
        // at least 5: 22 columns go with 13 rows, 8 with 5 instead of 4.
        int around = largest > 0.3f ? 22 : largest > 0.12f ? 14 : largest > 0.05f ? 10 : 8;
        return BallShapes.Ball(ball, Segments(f, 0, around), Segments(f, 1, Math.Max(5, around * 6 / 10)));
    }

    private Solid Cap(Fields f)
    {
        float[] line = f.List("line", 3), teeth = f.ListOrZeros("teeth", 3), lumps = f.ListOrZeros("lump", 2);
        var edge = new CapEdge(line[0], line[1], line[2], teeth[0], teeth[1], teeth[2]);
        // Six columns for each tooth, or the zigzag of the edge would be lost between them: 5
        // teeth ask for 30 columns, 3 teeth stay at 24.
        int around = teeth[0] > 0 ? (int)Math.Max(teeth[0] * 6, 24) : 24;
        return BallShapes.Cap(BallOf(f, 0.4f), edge, f.Number("th", 0.04f), new(lumps[0], lumps[1]), Segments(f, 0, around),
            Segments(f, 1, 7));
    }

    private Solid Band(Fields f)
    {
        float[] line = f.List("line", 2);
        return BallShapes.Band(BallOf(f, 0.4f), line[0], line[1], f.Number("tilt", 0), f.Number("th", 0.02f), Segments(f, 0, 24));
    }

    private Solid Cylinder(Fields f)
    {
        // The first radius is the bottom and the last the top, so one number makes a straight
        // cylinder and two make a cone. The outline starts and ends on the axis, which closes both
        // ends.
        float[] r = f.Has("r") ? f.List("r") : [0.1f];
        float h = f.Number("h", 0.1f);
        return LatheShape.Make([new(0, 0), new(r[0], 0), new(r[^1], h), new(0, h)], Bevel(f), Segments(f, 0, r.Max() > 0.25f ? 20 : 12));
    }

    private Solid Tube(Fields f)
    {
        // Numbers left over after the last full triple are dropped.
        List<Vector3> points = [.. f.List("pts", 6).Chunk(3).Where(p => p.Length == 3).Select(p => new Vector3(p[0], p[1], p[2]))];
        // The last radius is repeated for points without their own: two radii on four points give
        // r0, r1, r1, r1.
        List<float> radii = f.Has("r") ? [.. f.List("r")] : [0.05f];
        while (radii.Count < points.Count) radii.Add(radii[^1]);
        // Detail above 2 adds no further steps along the line, and at least one step remains
        // however coarse it is.
        int steps = Math.Max(1, (int)MathF.Round(f.Number("sub", points.Count == 2 ? 3 : 4) * MathF.Min(detail, 2)));
        bool closed = f.Has("loop");
        return TubeShape.Make(SmoothLine.Through(points, radii, steps, closed), Segments(f, 0, 8), f.Number("flat", 1), closed,
            f.Has("up") ? f.Vector("up", default) : null);
    }

    private Solid Ring(Fields f)
    {
        // The circle lies flat in x and z and is already round, so it skips SmoothLine. The second
        // number of seg counts the corners of the circle, the first those of the tube's
        // cross-section.
        float radius = f.Number("R", 0.2f), thickness = f.Number("r", 0.03f);
        int corners = Segments(f, 1, 18);
        List<(Vector3, float)> line = [.. Enumerable.Range(0, corners).Select(i => MathF.Tau * i / corners)
            .Select(angle => (new Vector3(MathF.Sin(angle) * radius, 0, MathF.Cos(angle) * radius), thickness))];
        return TubeShape.Make(line, Segments(f, 0, 6), f.Number("flat", 1), closed: true, Vector3.UnitY);
    }

    private List<Vector2> FlatOutline(Fields f)
    {
        // Star goes before disc, disc before rect, and poly is read only when none of them is
        // given.
        if (f.Has("star"))
        {
            float[] star = f.List("star", 3);
            return OutlineShapes.Star((int)star[0], star[1], star[2]);
        }
        if (f.Has("disc"))
        {
            float[] disc = f.List("disc");
            return OutlineShapes.Disc(disc[0], disc[^1], Segments(f, 0, 12));
        }
        if (!f.Has("rect")) return Outline(f, "poly", closed: true);
        float[] rect = f.List("rect", 2);
        return OutlineShapes.Rectangle(rect[0], rect[1]);
    }

    private List<Vector2> Outline(Fields f, string name, bool closed)
    {
        var points = f.Points(name);
        // A closed outline needs three points to have an area, an open one two to have a
        // direction.
        if (points.Count < (closed ? 3 : 2)) throw new RecipeException($"{f.Kind} needs {name}= with more points");
        int steps = f.Whole("curve", 0);
        // Scaled steps are cut off, not rounded, and never fall below 2: curve=4 at detail 0.3
        // gives 1.2, so 2. Without curve the corners stay as they are.
        return steps > 0 ? SmoothLine.Through(points, Math.Max(2, (int)(steps * detail)), closed) : points;
    }
}
