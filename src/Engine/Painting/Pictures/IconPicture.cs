/*
 * Paints an icon centred in its size, from the bottom up: shadow and cut edge, line, body,
 * details.
 */
using SkiaSharp;

namespace Engine.Painting.Pictures;

internal sealed class IconPicture(Atlas atlas, Icon icon, PictureStyle style, PictureSize size) : Picture(atlas, size)
{
    internal override void Paint(SKCanvas canvas)
    {
        float scale = Math.Min(Size.Width, Size.Height) / Icon.Grid;
        canvas.Translate(Size.Pad + (Size.Width - Icon.Grid * scale) / 2, Size.Pad + (Size.Height - Icon.Grid * scale) / 2);
        canvas.Scale(scale);
        PaintEdge(canvas, icon.Body, style, Size, scale);
        // Half of a stroke falls inside the body, hence the 2; dividing by scale undoes the canvas
        // scaling.
        if (style.Line > 0) Stroke(canvas, icon.Body, 2 * style.Line * Size.Scale / scale, style.LineColour);
        Stroke(canvas, icon.Body, 0, style.Main ?? icon.Main);
        Stroke(canvas, icon.Details, 0, style.Accent ?? icon.Accent);
    }
}
