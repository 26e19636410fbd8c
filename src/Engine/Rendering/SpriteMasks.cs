/*
 * Builds a square texture of grey shapes and tells where each lies in it. Paint fills one cell for
 * each mask by asking Shape for every pixel, and Place later turns coordinates within a shape into
 * texture coordinates. Both derive the cell from the mask's number, row by row, so the order of
 * the enum and the column count must suit them together.
 */
namespace Engine.Rendering;

/// <summary>Paints the shapes of <see cref="SpriteMask"/> by formula into one texture.</summary>
public static class SpriteMasks
{
    public const int Size = 1024;

    /// <summary>
    /// Four by four cells hold exactly the sixteen masks; a seventeenth would start at pixel 1024 *
    /// 1024, past the end of the array in Paint.
    /// </summary>
    private const int Columns = 4, Cell = Size / Columns;
    private const float Share = 1f / Columns, Margin = 2f / Size; // a little inside, so that neighbours do not bleed

    /// <summary>
    /// Must stand before ByName, since static fields are initialised in the order they are written.
    /// </summary>
    private static readonly SpriteMask[] All = Enum.GetValues<SpriteMask>();
    private static readonly Dictionary<string, SpriteMask> ByName = All.ToDictionary(mask => mask.ToString(),
        StringComparer.OrdinalIgnoreCase);

    /// <summary>Unknown names give the soft one, which suits every glow.</summary>
    public static SpriteMask Find(string name) => ByName.GetValueOrDefault(name, SpriteMask.Soft);

    /// <summary>Takes 0..1 within a shape to a place in the texture.</summary>
    public static Vector2 Place(SpriteMask mask, float u, float v) => new(
        (int)mask % Columns * Share + Margin + u * (Share - 2 * Margin),
        (int)mask / Columns * Share + Margin + v * (Share - 2 * Margin));

    /// <summary>One byte a pixel. Takes a moment: call it on a worker.</summary>
    public static byte[] Paint()
    {
        byte[] pixels = new byte[Size * Size];
        // Each mask writes only to its own cell, so the workers need no lock.
        Parallel.ForEach(All, mask =>
        {
            // Index of the cell's first pixel: Puff is 5, so row 1 and column 1 give 256 * 1024 +
            // 256 = 262400.
            int corner = (int)mask / Columns * Cell * Size + (int)mask % Columns * Cell;
            for (int y = 0; y < Cell; y++)
                for (int x = 0; x < Cell; x++)
                {
                    float u = (x + 0.5f) / Cell * 2 - 1, v = (y + 0.5f) / Cell * 2 - 1;
                    pixels[corner + y * Size + x] = (byte)(Math.Clamp(Shape(mask, u, v), 0, 1) * 255);
                }
        });
        return pixels;
    }

    /// <summary>u and v run from -1 to 1; v downwards.</summary>
    private static float Shape(SpriteMask mask, float u, float v)
    {
        float r = MathF.Sqrt(u * u + v * v), angle = MathF.Atan2(v, u), au = MathF.Abs(u), av = MathF.Abs(v);
        // In the corners r reaches 1.41. Without Math.Max a negative base would give NaN under a
        // fractional power, and a square would grow bright again.
        return mask switch
        {
            SpriteMask.Soft => MathF.Pow(Math.Max(0, 1 - r), 2.2f),
            SpriteMask.Disc => Smooth(0.95f, 0.88f, r),
            SpriteMask.Ring => Smooth(0.97f, 0.90f, r) * Smooth(0.70f, 0.88f, r),
            SpriteMask.Spark => MathF.Max(Smooth(0.018f, 0, au * av) * Smooth(1, 0.2f, r), MathF.Pow(Math.Max(0, 1 - r * 2.2f), 2)),
            SpriteMask.Star => Star(r, angle),
            SpriteMask.Puff => Puff(new Vector2(u, v)),
            SpriteMask.Slash => Smooth(1.3f, 1.22f, Vector2.Distance(new(u, v), new(0, -0.55f)))
                * Smooth(1.42f, 1.75f, Vector2.Distance(new(u, v), new(0, -1.05f))) * Smooth(1, 0.75f, au),
            SpriteMask.Warning => Warning(r, angle),
            SpriteMask.Beam => MathF.Max(MathF.Exp(-av * 7) * Smooth(1, 0.6f, au), Smooth(0.12f, 0.05f, av) * Smooth(1, 0.8f, au)),
            SpriteMask.Note => Note(u, v),
            SpriteMask.Plus => Smooth(0.06f, -0.04f, MathF.Min(MathF.Max(au - 0.24f, av - 0.8f), MathF.Max(au - 0.8f, av - 0.24f))),
            SpriteMask.Burst => Burst(r, angle),
            SpriteMask.Flame =>
                Smooth(0.1f, -0.15f, au - 0.55f * (v < 0 ? MathF.Sqrt(Math.Max(0, 1 - v * v)) : 1 - v)) * Smooth(-1, -0.85f, v),
            SpriteMask.Shaft => Smooth(1, 0, au) * Smooth(1, 0.2f, av),
            SpriteMask.Blob => Smooth(0, 1, Smooth(1, 0.1f, r)),
            _ => 1,
        };
    }

    private static float Star(float r, float angle)
    {
        const float Tip = 0.95f, Notch = 0.47f, Fifth = MathF.PI / 5;
        // Folds the angle into half a point of the star: 0 at a tip, Fifth at a notch. The five
        // points are symmetric, so the sign can go.
        float turn = MathF.Abs((angle - MathF.PI / 2) % (2 * Fifth));
        if (turn > Fifth) turn = 2 * Fifth - turn;
        float dx = Notch * MathF.Cos(Fifth) - Tip, dy = Notch * MathF.Sin(Fifth);
        // Where the ray at this angle meets the straight line from tip to notch: 0.95 at turn 0,
        // 0.47 at turn Fifth.
        float edge = Tip * dy / (MathF.Cos(turn) * dy - MathF.Sin(turn) * dx);
        return Smooth(0.03f, -0.03f, (r - edge) * 0.8f);
    }

    /// <summary>Four balls grown into one.</summary>
    private static float Puff(Vector2 at)
    {
        // Each value is the distance to a ball's surface, negative inside, so the smallest of them
        // describes the union.
        float left = Vector2.Distance(at, new(-0.35f, 0.1f)) - 0.42f, right = Vector2.Distance(at, new(0.3f, 0.2f)) - 0.45f;
        float top = Vector2.Distance(at, new(0, -0.3f)) - 0.5f, bottom = Vector2.Distance(at, new(0.05f, 0.35f)) - 0.4f;
        return Smooth(0.04f, -0.10f, MathF.Min(MathF.Min(left, right), MathF.Min(top, bottom)));
    }

    private static float Burst(float r, float angle)
    {
        // The rays fade out towards the centre, where all angles meet; the round core below fills
        // that gap and ends at r 0.625.
        float rays = MathF.Pow(Math.Max(0, 1 - r), 1.2f) * Smooth(0, 0.2f, r)
            * (0.55f + 0.45f * MathF.Cos(angle * 8) * MathF.Cos(angle * 3 + 1));
        return MathF.Max(rays, MathF.Pow(Math.Max(0, 1 - r * 1.6f), 2));
    }

    /// <summary>The disc that announces a blow: a rim, an inner ring, dashes between them.</summary>
    private static float Warning(float r, float angle)
    {
        float ground = Smooth(0.97f, 0.92f, r) * (0.1f + 0.2f * Smooth(0.7f, 0.95f, r));
        // The rim fades out around 0.95, the Rim by which GroundSign stretches its shapes; move
        // one and the other must follow.
        float rim = Smooth(0.97f, 0.94f, r) * Smooth(0.87f, 0.90f, r), inner = 0.7f * Smooth(0.80f, 0.78f, r) * Smooth(0.74f, 0.76f, r);
        float dashes = 0.55f * Smooth(0.86f, 0.85f, r) * Smooth(0.79f, 0.80f, r) * Smooth(0.2f, 0.5f, MathF.Cos(angle * 12));
        return MathF.Max(MathF.Max(ground, rim), MathF.Max(inner, dashes));
    }

    private static float Note(float u, float v)
    {
        // Head, stem and flag are negative inside, as in Puff. The stem ends at v 0.5, the height
        // of the head's middle.
        float head = MathF.Sqrt((u + 0.22f) * (u + 0.22f) * 0.7f + (v - 0.5f) * (v - 0.5f) * 1.5f) - 0.3f;
        float stem = MathF.Max(MathF.Abs(u - 0.1f) - 0.055f, MathF.Abs(v + 0.12f) - 0.62f);
        float flag = MathF.Max(MathF.Abs(u - 0.3f - (v + 0.74f) * 0.35f) - 0.22f, MathF.Abs(v + 0.62f - (u - 0.1f) * 0.6f) - 0.10f);
        return Smooth(0.03f, -0.03f, MathF.Min(head, MathF.Min(stem, flag)));
    }

    private static float Smooth(float from, float to, float x)
    {
        // With from above to the slope falls instead of rising: Smooth(0.95, 0.88, 0.9) is about
        // 0.8. A rising and a falling one multiplied make a band. The two must differ, or this
        // divides by zero.
        x = Math.Clamp((x - from) / (to - from), 0, 1);
        return x * x * (3 - 2 * x);
    }
}
