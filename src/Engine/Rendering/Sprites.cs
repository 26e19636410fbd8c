namespace Engine.Rendering;

/// <summary>
/// The effects of one frame, drawn in a single call. Sprites face the eye, marks lie on the floor, ribbons run through points.
/// Colours may exceed 1; strength scales them. Cover 0 adds light, 1 paints over what is behind; whatever covers at all does so
/// at least as much as its colour is bright.
/// </summary>
public sealed class Sprites
{
    /// <summary>What a frame has too many of is left out.</summary>
    public const int MostQuads = 8192;

    private SpriteCorner[] _corners = new SpriteCorner[6 * 256];

    /// <summary>Three for every triangle.</summary>
    public int Count { get; private set; }
    public ReadOnlySpan<SpriteCorner> Corners => _corners.AsSpan(0, Count);

    public void Clear() => Count = 0;

    /// <summary>Faces the eye.</summary>
    /// <param name="push">Metres towards the eye, out of the figure that it belongs to.</param>
    public void Sprite(Vector3 at, float size, SpriteMask mask, Vector3 colour, float strength = 1, float cover = 0, float turn = 0,
        float width = 1, float push = 0)
    {
        var (sin, cos) = Turned(size, turn);
        Vector2 x = new Vector2(cos, sin) * width, y = new(-sin, cos);
        Add(
            new Corner(at, new Vector4(-x - y, push, 0)), new Corner(at, new Vector4(x - y, push, 0)),
            new Corner(at, new Vector4(x + y, push, 0)), new Corner(at, new Vector4(y - x, push, 0)),
            new Paint(mask, colour, strength, strength, cover));
    }

    /// <summary>Lies flat on the floor.</summary>
    public void Mark(Vector3 at, float radius, SpriteMask mask, Vector3 colour, float strength = 1, float cover = 0, float turn = 0)
    {
        var (sin, cos) = Turned(radius, turn);
        Vector3 x = new(cos, 0, sin), z = new(-sin, 0, cos);
        Quad(at - x - z, at + x - z, at + x + z, at - x + z, mask, colour, strength, cover);
    }

    /// <summary>A slice of a mark: the part between two distances from its middle, and between two angles.</summary>
    /// <param name="place">Takes the disc of radius 1 to where it lies; angle 0 is its +z.</param>
    /// <param name="reach">The two distances as shares of the disc; the inner one cuts a hole into it.</param>
    public void Slice(in Matrix4x4 place, Vector2 reach, float fromAngle, float toAngle, SpriteMask mask, Vector3 colour,
        float strength = 1, float cover = 0)
    {
        const float Step = MathF.PI / 16;
        int steps = Math.Max(1, (int)MathF.Ceiling((toAngle - fromAngle) / Step));
        var paint = new Paint(mask, colour, strength, strength, cover);
        var before = Spoke(place, reach, fromAngle, paint);
        for (int i = 1; i <= steps; i++)
        {
            var next = Spoke(place, reach, fromAngle + (toAngle - fromAngle) * i / steps, paint);
            var six = Take(6);
            if (six.IsEmpty) return;
            (six[0], six[1], six[2]) = (before.Inner, before.Outer, next.Outer);
            (six[3], six[4], six[5]) = (before.Inner, next.Outer, next.Inner);
            before = next;
        }
    }

    /// <summary>The triangle between the middle of a mark and two points of it.</summary>
    /// <param name="place">Takes the disc of radius 1 to where it lies.</param>
    public void Wedge(in Matrix4x4 place, Vector2 a, Vector2 b, SpriteMask mask, Vector3 colour, float strength = 1, float cover = 0)
    {
        var three = Take(3);
        if (three.IsEmpty) return;
        var paint = new Paint(mask, colour, strength, strength, cover);
        (three[0], three[1], three[2]) = (OnDisc(place, Vector2.Zero, paint), OnDisc(place, a, paint), OnDisc(place, b, paint));
    }

    /// <summary>Any four corners: the lower left of the shape, lower right, upper right, upper left.</summary>
    public void Quad(Vector3 a, Vector3 b, Vector3 c, Vector3 d, SpriteMask mask, Vector3 colour, float strength = 1, float cover = 0) =>
        Add(new Corner(a), new Corner(b), new Corner(c), new Corner(d), new Paint(mask, colour, strength, strength, cover));

    /// <summary>Runs through the points and turns its breadth towards the eye.</summary>
    /// <param name="width">Multiplies the width of every point; likewise the strength.</param>
    public void Ribbon(ReadOnlySpan<RibbonPoint> points, SpriteMask mask, Vector3 colour, float cover = 0, float width = 1,
        float strength = 1)
    {
        for (int i = 0; i + 1 < points.Length; i++)
        {
            var (from, to) = (points[i], points[i + 1]);
            Vector3 way = to.At - points[Math.Max(i - 1, 0)].At, nextWay = points[Math.Min(i + 2, points.Length - 1)].At - from.At;
            Add(
                Corner.Beside(from.At, way, -from.Width * width), Corner.Beside(to.At, nextWay, -to.Width * width),
                Corner.Beside(to.At, nextWay, to.Width * width), Corner.Beside(from.At, way, from.Width * width),
                // The middle of the shape, so that the pieces join.
                new Paint(mask, colour, from.Strength * strength, to.Strength * strength, cover) { From = 0.45f, To = 0.55f });
        }
    }

    /// <summary>The lights that hang on a figure, where its bones are now.</summary>
    public void Glows(VisibleFigure figure, float time)
    {
        foreach (var glow in figure.Figure.Glows)
        {
            float flicker = 1 + 0.06f * MathF.Sin(time * 12 + glow.At.X * 9) + 0.04f * MathF.Sin(time * 19 + glow.At.Z * 5);
            var at = Vector3.Transform(glow.At, figure.Bones[glow.Bone]);
            Sprite(at, glow.Radius * flicker, glow.Mask, glow.Colour * glow.Colour * 1.6f,
                glow.Strength * 0.8f * (1 - figure.Paint.Fade), push: 0.12f);
        }
    }

    private void Add(in Corner a, in Corner b, in Corner c, in Corner d, in Paint paint)
    {
        var six = Take(6);
        if (six.IsEmpty) return;
        var start = paint.Dyed(paint.Strength);
        var end = paint.EndStrength == paint.Strength ? start : paint.Dyed(paint.EndStrength);
        six[0] = six[3] = paint.At(a, paint.From, 1, start);
        six[1] = paint.At(b, paint.To, 1, end);
        six[2] = six[4] = paint.At(c, paint.To, 0, end);
        six[5] = paint.At(d, paint.From, 0, start);
    }

    private static (float Sine, float Cosine) Turned(float length, float turn) =>
        turn == 0 ? (0, length) : (MathF.Sin(turn) * length, MathF.Cos(turn) * length);

    private static (SpriteCorner Inner, SpriteCorner Outer) Spoke(in Matrix4x4 place, Vector2 reach, float angle, in Paint paint)
    {
        var way = new Vector2(MathF.Sin(angle), MathF.Cos(angle));
        return (OnDisc(place, way * reach.X, paint), OnDisc(place, way * reach.Y, paint));
    }

    private static SpriteCorner OnDisc(in Matrix4x4 place, Vector2 at, in Paint paint) =>
        paint.At(new Corner(Vector3.Transform(new Vector3(at.X, 0, at.Y), place)), 0.5f + at.X / 2, 0.5f - at.Y / 2,
            paint.Dyed(paint.Strength));

    /// <summary>Room for so many corners, or none when the frame has too many.</summary>
    private Span<SpriteCorner> Take(int count)
    {
        if (Count + count > MostQuads * 6) return [];
        if (Count + count > _corners.Length) Array.Resize(ref _corners, Math.Min(Count * 2, MostQuads * 6));
        Count += count;
        return _corners.AsSpan(Count - count, count);
    }

    private readonly record struct Corner(Vector3 Position, Vector4 Reach = default)
    {
        /// <summary>At the edge of a ribbon that goes this way.</summary>
        public static Corner Beside(Vector3 position, Vector3 way, float width) =>
            new(position, width == 0 ? Vector4.Zero : new Vector4(way, width));
    }

    private readonly record struct Paint(SpriteMask Mask, Vector3 Colour, float Strength, float EndStrength, float Cover)
    {
        public float From { get; init; }
        public float To { get; init; } = 1;

        /// <summary>It takes away as much light as it brings: many on top of each other come to their colour, never to white.</summary>
        private float LeastCover => Cover == 0 ? 0 : MathF.Max(Cover, MathF.Max(Colour.X, MathF.Max(Colour.Y, Colour.Z)));

        public SpriteCorner At(in Corner corner, float u, float v, in SpriteCorner dyed) =>
            dyed with { Position = corner.Position, Reach = corner.Reach, Mask = SpriteMasks.Place(Mask, u, v) };

        /// <summary>A corner that has its colour and no place yet.</summary>
        public SpriteCorner Dyed(float strength) => new()
        {
            Red = Byte(Colour.X * strength),
            Green = Byte(Colour.Y * strength),
            Blue = Byte(Colour.Z * strength),
            Cover = Byte(strength * LeastCover),
        };

        private static byte Byte(float value) => (byte)Math.Clamp((int)(value * 255), 0, 255);
    }
}
