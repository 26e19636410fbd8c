using SkiaSharp;

namespace Engine.Painting.Text;

/// <summary>A letter painted white, to be tinted: its face, or with a wide stroke the ground of its line.</summary>
internal sealed class Glyph : Stamp
{
    private static readonly SKPoint Margin = new(1, 1);
    private readonly Typeface _typeface;
    private readonly Key _key;
    private readonly SKPointI _corner;

    private Glyph(Atlas atlas, Typeface typeface, Key key, SKRectI box) : base(atlas, box.Width, box.Height) =>
        (_typeface, _key, _corner) = (typeface, key, box.Location);

    public static Glyph Create(Atlas atlas, Typeface typeface, Key key)
    {
        using var outline = typeface.Outline(key.Letter, key.Size);
        var box = outline.TightBounds;
        box.Offset(key.Phase / 4f, 0);
        box.Inflate(key.Stroke / 2 + Margin.X, key.Stroke / 2 + Margin.Y);
        return new Glyph(atlas, typeface, key, SKRectI.Ceiling(box, true));
    }

    internal override void Paint(SKCanvas canvas)
    {
        using var outline = _typeface.Outline(_key.Letter, _key.Size);
        using var paint = new SKPaint
        {
            Color = SKColors.White,
            IsAntialias = true,
            StrokeWidth = _key.Stroke,
            StrokeJoin = SKStrokeJoin.Round
        };
        if (_key.Stroke > 0) paint.Style = SKPaintStyle.StrokeAndFill;
        canvas.Translate(_key.Phase / 4f - _corner.X, -_corner.Y);
        canvas.DrawPath(outline, paint);
    }

    /// <summary>Writes the letter with its pen point at a whole pixel.</summary>
    public ref Quad Write(QuadList into, float x, float baseline, Rgba tint)
    {
        Provide();
        return ref Write(into, x + _corner.X, baseline - _corner.Y, PaintedWidth, PaintedHeight,
            0, 0, PaintedWidth, PaintedHeight, tint);
    }

    /// <summary>Letter is the font's own number of it; size and stroke are real pixels.</summary>
    internal readonly record struct Key(FontWeight Weight, ushort Letter, float Size, float Stroke, int Phase);
}
