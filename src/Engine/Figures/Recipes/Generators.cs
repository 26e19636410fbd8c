/*
 * Turns one line that describes a surface or a crowd of things into many plain recipe lines of
 * text. Write picks a method by kind, and that method appends box, flat, slab or use lines to a
 * shared list. RecipeBuilder splits the text and runs it like lines from a file, so what is
 * written here must keep to the same syntax. All chance comes from the generator handed in, so one
 * draw more or less changes everything drawn after it.
 */
using System.Globalization;

namespace Engine.Figures.Recipes;

/// <summary>Kinds that write ordinary recipe lines: floors, paving, books, scattered things.</summary>
public sealed class Generators(Random random)
{
    /// <summary>
    /// Write hands out this very list and clears it on the next call, so a caller must be done with
    /// the lines by then.
    /// </summary>
    private readonly List<string> _lines = [];

    /// <summary>
    /// Keep in step with the switch in Write: a kind named only here would give no lines and no
    /// message.
    /// </summary>
    public static bool Knows(string kind) => kind is "planks" or "ringstones" or "books" or "scatter";

    public List<string> Write(Fields f)
    {
        _lines.Clear();
        switch (f.Kind)
        {
            case "planks": Planks(f); break;
            case "ringstones": RingStones(f); break;
            case "books": Books(f); break;
            case "scatter": Scatter(f); break;
        }
        return _lines;
    }

    /// <summary>Boards or tiles along z, every one a little different. The tops lie at y 0 and below.</summary>
    private void Planks(Fields f)
    {
        // In the order x from, x to, z from, z to.
        float[] area = f.List("area", 4);
        float width = f.Positive("w", 0.6f), length = f.Positive("len", 3), cell = f.Positive("cell", 0.6f), lift = f.Number("lift", 0.02f);
        float right = area[1], far = area[3];
        for (float x = area[0]; x < right - 0.01f;)
        {
            float w = MathF.Min(width * Between(0.8f, 1.2f), right - x);
            // A rest narrower than 0.4 of a board joins this one: with w=.6, 0.8 left and 0.6
            // drawn, the remaining 0.2 is below 0.24, so the board becomes 0.8 wide.
            if (right - x - w < width * 0.4f) w = right - x; // no slivers
            bool first = true;
            for (float z = area[2]; z < far - 0.01f; first = false)
            {
                float l = length * Between(0.7f, 1.3f);
                // Shortening the first board of a row by chance keeps the end joints of
                // neighbouring rows from lining up.
                if (first) l *= Between(0.3f, 1);
                l = MathF.Min(l, far - z);
                // An end piece under 0.5 is added to this board, which also brings z to the far
                // edge and ends the row.
                if (far - z - l < 0.5f) l = far - z;
                // Between -lift and 0, so boards differ in height but do not rise above the floor;
                // the box is 0.12 thick, hence its centre 0.06 lower.
                float top = Between(0, lift) - lift;
                int cells = Math.Max(1, (int)(MathF.Max(l, w) / cell));
                _lines.Add(
                    $"box size={List(w - 0.018f, 0.12f, l - 0.018f)} b={List(f.Number("b", 0.025f))} sub={cells} " +
                    $"at={List(x + w / 2, top - 0.06f, z + l / 2)} " +
                    $"rot={List(0, Between(-0.15f, 0.15f), Between(-0.25f, 0.25f))} {Paint(f, 0.08f, 0.04f, 0.12f)}");
                if (f.Number("nails", 1) > 0) Nails(x + w / 2, top + 0.004f, z + l / 2, w * 0.3f, l / 2 - 0.10f);
                z += l;
            }
            x += w;
        }
    }

    /// <summary>
    /// Tries the four corners around the middle of a board and leaves out about one nail in three.
    /// </summary>
    private void Nails(float x, float y, float z, float sideways, float along)
    {
        foreach (int s in new[] { -1, 1 })
            foreach (int t in new[] { -1, 1 })
                if (random.Next(3) > 0)
                    _lines.Add($"flat disc=.02 seg=5 rot=90,0,0 at={List(x + s * sideways, y, z + t * along)} c=#1c1426");
    }

    /// <summary>Paving in rings between two radii.</summary>
    private void RingStones(Fields f)
    {
        float[] area = f.List("area", 2);
        float width = f.Positive("w", 0.5f), gap = f.Number("gap", 0.035f);
        for (float inner = area[0]; inner < area[1] - 0.05f;)
        {
            float w = MathF.Min(width * Between(0.9f, 1.1f), area[1] - inner), middle = inner + w / 2;
            // As many stones as fit the middle of the ring: radius 2 and len=.7 give 12.57 / 0.7,
            // rounded to 18. At least five keep a tiny ring closed.
            int count = Math.Max(5, (int)MathF.Round(MathF.Tau * middle / f.Positive("len", 0.7f)));
            // A random start turns each ring by part of a stone, so joints do not line up from
            // ring to ring. The joint is half the gap as an angle, taken off both ends of a stone.
            float start = Between(0, 1), joint = gap / 2 / middle;
            for (int i = 0; i < count; i++)
            {
                float from = (i + start) / count * MathF.Tau + Between(-0.06f, 0.06f) / count * 6 + joint;
                float to = (i + 1 + start) / count * MathF.Tau - joint;
                _lines.Add(
                    $"slab poly={List(Sector(from, to, inner + gap / 2, inner + w - gap / 2))} d=.12 b={List(f.Number("b", 0.03f))} rot=-90,0,0 " +
                    $"at={List(0, -0.06f + Between(-0.018f, 0.012f), 0)} {Paint(f, 0.07f, 0.03f, 0.1f)}");
            }
            inner += w;
        }
    }

    /// <summary>
    /// Runs along the outer arc and back along the inner one, so the outline does not cross itself.
    /// Each arc gets about one step per 0.6 of outer length; a single step gives four corners, that
    /// is eight numbers.
    /// </summary>
    private static float[] Sector(float from, float to, float inner, float outer)
    {
        int steps = Math.Max(1, (int)((to - from) * outer / 0.6f));
        var corners = new List<float>();
        for (int i = 0; i <= steps; i++) Corner(i, outer);
        for (int i = steps; i >= 0; i--) Corner(i, inner);
        return [.. corners];

        void Corner(int step, float radius)
        {
            float angle = from + (to - from) * step / steps;
            corners.AddRange([MathF.Sin(angle) * radius, MathF.Cos(angle) * radius]);
        }
    }

    /// <summary>A row of books standing on y 0, backs towards -z; now and then one leans or is missing.</summary>
    private void Books(Fields f)
    {
        float length = f.Positive("len", 1), height = f.Number("h", 0.3f), depth = f.Number("d", 0.2f);
        for (float x = 0; x < length - 0.03f;)
        {
            float w = Between(0.035f, 0.085f);
            // A book that would stick out ends the row, so the row may stop a little short of len.
            if (x + w > length) break;
            float h = height * Between(0.68f, 1), lean = random.Next(9) == 0 ? Between(8, 16) : Between(-1, 1);
            _lines.Add(
                $"box size={List(w, h, depth * Between(0.8f, 1))} b=0 at={List(x + w / 2, h / 2, 0)} rot={List(0, 0, lean)} " +
                $"c={OneColour(f)} cj=.12 g=.1 o={f.Text("o", "0")}");
            if (random.Next(2) == 0)
                _lines.Add(
                    $"flat rect={List(w * 0.96f, 0.022f)} at={List(x + w / 2, h * 0.75f, -depth * 0.5f - 0.004f)} rot={List(0, 0, lean)} c=#f2c860");
            // A leaning book takes more room at its foot, so the next one starts further away.
            x += w + (lean > 5 ? 0.05f : 0.004f);
            if (random.Next(11) == 0) x += Between(0.05f, 0.14f);
        }
    }

    /// <summary>Uses a recipe many times, spread evenly between two radii; its $k is one of the colours.</summary>
    private void Scatter(Fields f)
    {
        float[] area = f.List("area", 2);
        for (int i = 0; i < f.Whole("n", 50); i++)
        {
            // Drawing the square of the radius spreads things evenly by area: between 0 and 2 a
            // middle draw gives 1.41, with half the area inside it. A plain draw would crowd the
            // centre.
            float angle = Between(0, MathF.Tau), radius = MathF.Sqrt(Between(area[0] * area[0], area[1] * area[1]));
            float size = Between(0.7f, 1.3f) * f.Number("s", 1);
            float x = MathF.Sin(angle) * radius, z = MathF.Cos(angle) * radius * f.Number("ez", 1) + f.Number("cz", 0);
            _lines.Add(
                $"use {f.Text("what")} at={List(x, f.Number("y", 0), z)} " +
                $"rot={List(0, Between(0, 360), 0)} sc={List(size)} k={OneColour(f)}");
        }
    }

    /// <summary>
    /// The numbers passed in count only where the line itself has no cj, hj or g.
    /// </summary>
    private string Paint(Fields f, float brightness, float hue, float gloss) =>
        $"c={OneColour(f)} cj={List(f.Number("cj", brightness))} hj={List(f.Number("hj", hue))} g={List(f.Number("g", gloss))} o={f.Text("o", "0")}";

    /// <summary>
    /// Draws anew on each call, so c=red|blue mixes both within one floor or shelf.
    /// </summary>
    private string OneColour(Fields f)
    {
        string[] colours = f.Text("c", "#888888").Split('|');
        return colours[random.Next(colours.Length)];
    }

    private float Between(float low, float high) => low + (high - low) * (float)random.NextDouble();

    /// <summary>
    /// The invariant culture keeps the decimal point; a decimal comma would split one number into
    /// two when the line is read back.
    /// </summary>
    private static string List(params float[] numbers) =>
        string.Join(',', numbers.Select(n => n.ToString("0.####", CultureInfo.InvariantCulture)));
}
