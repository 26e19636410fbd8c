/*
 * Paints a drawing into its place on the atlas, fitted to the size and recoloured by the style.
 * The atlas asks CanBePainted first, and as long as that is false it gives the picture no place.
 * Paint then moves past the padding, clips if needed, and PaintArt scales the canvas through Fit
 * before it draws.
 */
using Engine.Painting.Surfaces;
using SkiaSharp;

namespace Engine.Painting.Pictures;

/// <summary>A piece of art, which a worker paints, since large drawings take longer than a frame.</summary>
internal sealed class ArtPicture(Atlas atlas, Lazy<Art> art, PictureStyle style, PictureSize size, bool atOnce) : Picture(atlas, size)
{
    internal override bool CanBePainted
    {
        get
        {
            var painting = Prepare();
            if (atOnce) painting.Wait();
            return painting.IsCompleted;
        }
    }

    /// <summary>
    /// The atlas spares such a picture for one frame more: used in frame 9, it keeps its place
    /// through frame 10.
    /// </summary>
    internal override bool IsPaintedAside => !atOnce;

    internal override void Paint(SKCanvas canvas)
    {
        canvas.Translate(Size.Pad, Size.Pad);
        // Clipping works in pixels, so it comes before Fit scales the canvas. A part needs it
        // because it may reach beyond the size.
        if (style.Corner > 0 || style.Corners != null || style.Part != null) ClipToSize(canvas);
        PaintArt(canvas, art.Value);
    }

    private void ClipToSize(SKCanvas canvas)
    {
        Span<float> corners = stackalloc float[4];
        // No radius exceeds half the shorter side: corner 20 at scale 2 on 60 by 100 gives 30, not
        // 40.
        for (int i = 0; i < 4; i++)
            corners[i] = Math.Min((style.Corners?[i] ?? style.Corner) * Size.Scale, Math.Min(Size.Width, Size.Height) / 2f);
        using var outline = Outlines.Round(new SKRect(0, 0, Size.Width, Size.Height), corners);
        canvas.ClipPath(outline, antialias: true);
    }

    private void PaintArt(SKCanvas canvas, Art drawing)
    {
        float scale = Fit(canvas, drawing.Box);
        if (drawing.Edge is { } edge)
        {
            PaintEdge(canvas, edge, style, Size, scale);
            if (style.Main is { } flat)
            {
                Stroke(canvas, edge, 0, flat);
                return;
            }
        }
        // The main colour replaces the drawing's colours and keeps its transparency; the veil only
        // lies over them.
        using var tint = style.Main is { } colour ? SKColorFilter.CreateBlendMode(colour.ToSkia(), SKBlendMode.SrcIn)
            : style.Veil.A > 0 ? SKColorFilter.CreateBlendMode(style.Veil.ToSkia(), SKBlendMode.SrcATop) : null;
        using var paint = new SKPaint { ColorFilter = tint };
        canvas.DrawPicture(drawing.Picture, paint);
    }

    /// <summary>The whole picture in the middle, or its wanted part so that it fills the size.</summary>
    private float Fit(SKCanvas canvas, SKRect box)
    {
        if (style.Part is { } part) box = SKRect.Create(part[0], part[1], part[2], part[3]);
        var (across, down) = (Size.Width / box.Width, Size.Height / box.Height);
        // A box of 200 by 200 in a size of 100 by 50 is scaled by 0.25 and shown whole; as a part
        // it takes 0.5 and loses its upper half, since the bottom stays in place.
        float scale = style.Part == null ? Math.Min(across, down) : Math.Max(across, down);
        float spareBelow = style.Part == null ? (Size.Height - box.Height * scale) / 2 : 0;
        canvas.Translate(Size.Width / 2f, Size.Height - spareBelow);
        canvas.Scale(scale);
        canvas.Translate(-box.MidX, -box.Bottom);
        return scale;
    }
}
