using SkiaSharp;

namespace Engine.Painting.Pictures;

/// <summary>An icon or a piece of art at one size. Cut edge and shadow reach beyond the size asked for.</summary>
public abstract class Picture : Stamp
{
    private static readonly Rgba ShadowColour = Rgba.Ink.Faded(0.35f);

    private protected Picture(Atlas atlas, PictureSize size)
        : base(atlas, size.Width + 2 * size.Pad, size.Height + 2 * size.Pad + size.Shadow) => Size = size;

    private protected PictureSize Size { get; }

    internal bool IsFor(int width, int height, float scale) => Size.Width == width && Size.Height == height && Size.Scale == scale;

    /// <summary>Writes the picture with the lower left corner of its size at a place.</summary>
    public void Write(QuadList into, float left, float bottom)
    {
        if (Provide())
        {
            Write(into, left - Size.Pad, bottom + Size.Height + Size.Pad, PaintedWidth, PaintedHeight,
                0, 0, PaintedWidth, PaintedHeight, Rgba.White);
        }
    }

    /// <summary>Writes it at another size than its own, in place of a picture that is not painted yet.</summary>
    internal void WriteStretched(QuadList into, float left, float bottom, float width, float height)
    {
        if (!Provide()) return;
        var (across, up) = (width / Size.Width, height / Size.Height);
        Write(into, left - Size.Pad * across, bottom + height + Size.Pad * up, PaintedWidth * across, PaintedHeight * up,
            0, 0, PaintedWidth, PaintedHeight, Rgba.White);
    }

    /// <summary>Shadow and cut edge below a shape, whose own coordinates are larger or smaller than pixels.</summary>
    private protected static void PaintEdge(SKCanvas canvas, SKPath shape, PictureStyle style, PictureSize size, float shapeScale)
    {
        float width = 2 * (style.Line + style.Edge) * size.Scale / shapeScale;
        if (size.Shadow > 0)
        {
            canvas.Save();
            canvas.Translate(0, size.Shadow / shapeScale);
            Stroke(canvas, shape, width, ShadowColour);
            canvas.Restore();
        }
        if (style.Edge > 0) Stroke(canvas, shape, width, style.EdgeColour);
    }

    private protected static void Stroke(SKCanvas canvas, SKPath path, float width, Rgba colour)
    {
        using var paint = new SKPaint
        {
            IsAntialias = true,
            Color = colour.ToSkia(),
            Style = width > 0 ? SKPaintStyle.StrokeAndFill : SKPaintStyle.Fill,
            StrokeWidth = width,
            StrokeJoin = SKStrokeJoin.Round,
        };
        canvas.DrawPath(path, paint);
    }
}
