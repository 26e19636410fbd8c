/*
 * Paints a surface in layers that cover one another: shadow, cut edge, lip and face with its
 * patterns, rim, line. The canvas must already be moved so that 0,0 is the upper left corner of
 * the surface's rectangle; shadow and edge reach beyond it. All layers start from _box, the middle
 * of the line, so a stroke lies half inside and half outside, and the widths are reckoned with
 * that. Methods that clip or move the canvas save and restore it, so that the next layer starts
 * clean.
 */
using SkiaSharp;

namespace Engine.Painting.Surfaces;

/// <summary>Paints one surface, from the shadow up to its line.</summary>
internal readonly ref struct SurfacePicture(SKCanvas canvas, SurfaceStyle style, StateStyle states, SurfaceState state, SurfaceSize size)
{
    /// <summary>Where a colour that comes in from the left has become the face.</summary>
    public const float SweepEnd = 170;

    /// <summary>
    /// Like SweepEnd, counted from the rectangle's left edge and multiplied by the scale when used.
    /// </summary>
    private const float SweepStart = 100;
    private static readonly Rgba ShadowColour = Rgba.Ink.Faded(0.35f);

    private readonly SKRect _box = Inside(style, size);

    /// <summary>The ink runs into the points of these; cut edges are always round.</summary>
    private bool HasPoints => style.Shape is SurfaceShape.Tape or SurfaceShape.Slant or SurfaceShape.Burst;

    public void Paint()
    {
        using var outline = Outline(_box);
        if (size.Shadow > 0) PaintShadow(outline);
        if (size.Edge > 0)
        {
            var colour = state == SurfaceState.Chosen ? states.ChosenEdge : style.EdgeColour;
            // The stroke is centred on the outline: with a line of 4 and an edge of 3 it is 10
            // wide and reaches 5 outwards, of which the line later covers 2 and leaves 3.
            Stroke(outline, size.Line + 2 * size.Edge, colour, SKPaintStyle.StrokeAndFill);
        }
        PaintFace(outline);
        if (style.Rim > 0) PaintRim(outline);
        // The line comes last, since it hides the inner half of the edge's stroke and the outer
        // part of the rim.
        if (size.Line > 0) PaintLine(outline);
    }

    /// <summary>The middle of the line; open sides lie outside the picture.</summary>
    private static SKRect Inside(SurfaceStyle style, SurfaceSize size)
    {
        // Drop lowers the top while the bottom stays, so a pressed surface gets shorter.
        var box = new SKRect(0, size.Drop, size.Width, size.Height);
        box.Inflate(-size.Line / 2f, -size.Line / 2f);
        // Enough to push the whole line out: with a line of 4, the left side moves from 2 to -6
        // and its stroke covers -8 to -4.
        int beyond = size.Line * 2;
        if (style.Open.HasFlag(Sides.Left)) box.Left -= beyond;
        if (style.Open.HasFlag(Sides.Top)) box.Top -= beyond;
        if (style.Open.HasFlag(Sides.Right)) box.Right += beyond;
        if (style.Open.HasFlag(Sides.Bottom)) box.Bottom += beyond;
        return box;
    }

    private SKPath Outline(SKRect box)
    {
        Span<float> corners = stackalloc float[4];
        for (int i = 0; i < 4; i++)
        {
            float corner = (style.Corners?[i] ?? style.Corner) * size.Scale;
            // A radius is at most half the shorter side, then loses half the line because the path
            // runs in its middle. For a corner of 12 and a line of 4 the path gets 10, and the
            // line's outer edge is back at 12.
            corners[i] = Math.Max(0, Math.Min(corner, Math.Min(size.Height, size.Width) / 2f) - size.Line / 2f);
        }
        return Outlines.Create(style.Shape, box, corners, size.Scale);
    }

    private void PaintShadow(SKPath outline)
    {
        canvas.Save();
        canvas.Translate(0, size.Shadow);
        // The clip is set after the move, so it sinks with the shadow and cuts off its top strip,
        // where the pointer has no line.
        if (style.Shape == SurfaceShape.PointerDown) canvas.ClipRect(new SKRect(0, size.Line, size.Width, size.Height + size.PadBelow));
        Stroke(outline, size.Line + 2 * size.CutEdge, ShadowColour, SKPaintStyle.StrokeAndFill);
        canvas.Restore();
    }

    private void PaintFace(SKPath outline)
    {
        var face = state == SurfaceState.Disabled ? states.DisabledFace : style.Face;
        if (state == SurfaceState.Hover) face = face.Towards(Rgba.White, states.HoverLight);
        canvas.Save();
        if (style.Shape == SurfaceShape.Fill) ClipToBar();
        // The lip fills the whole outline, and the shorter face then covers all but its lower
        // strip.
        if (size.Lip > 0) Fill(outline, state == SurfaceState.Disabled ? states.DisabledLip : style.LipColour);
        using var top = size.Lip > 0 ? Outline(_box with { Bottom = _box.Bottom - size.Lip - size.Line / 2f }) : new SKPath(outline);
        Fill(top, face);
        // Keeps the patterns off the lip; PaintSweep fills the entire clip and depends on this.
        canvas.ClipPath(top, antialias: true);
        if (style.Rays > 0) PaintRays();
        if (style.Dots.A > 0) PaintDots();
        if (style.Sweep.A > 0) PaintSweep();
        if (style.Shine > 0) PaintShine();
        canvas.Restore();
    }

    /// <summary>A short fill is what the round start of the bar leaves of it.</summary>
    private void ClipToBar()
    {
        // The bar is longer than the fill by at least the radius, so its right rounding never
        // touches the fill. At height 40 and width 10 the bar is 60 long, and just the left half
        // circle cuts.
        float radius = size.Height / 2f;
        using var bar = Outlines.Round(new SKRect(0, 0, Math.Max(size.Width, size.Height) + radius, size.Height),
            [radius, radius, radius, radius]);
        canvas.ClipPath(bar, antialias: true);
    }

    private void PaintLine(SKPath outline)
    {
        if (style.Shape is SurfaceShape.PointerDown or SurfaceShape.PointerUp)
        {
            bool down = style.Shape == SurfaceShape.PointerDown;
            var (foot, tip) = down ? (_box.Top, _box.Bottom) : (_box.Bottom, _box.Top);
            using var sides = new SKPathBuilder();
            // Left open, so the pointer's foot gets no line. Pointers ignore dashes too.
            sides.AddPoly([new(_box.Left, foot), new(_box.MidX, tip), new(_box.Right, foot)], false);
            using var path = sides.Detach();
            Stroke(path, size.Line, style.LineColour, SKPaintStyle.Stroke);
            return;
        }
        using var dashes = style.Dashes is { } pattern ? Dashes(outline, pattern) : null;
        Stroke(outline, size.Line, style.LineColour, SKPaintStyle.Stroke, dashes);
    }

    /// <summary>Fits a whole number of dashes, so that the line closes evenly.</summary>
    private SKPathEffect Dashes(SKPath outline, float[] pattern)
    {
        using var measure = new SKPathMeasure(outline);
        float period = (pattern[0] + pattern[1]) * size.Scale;
        // At least one, or a short outline would divide by zero. For a pattern of 6 and 4 at scale
        // 2 the period is 20; a length of 168 gives 8 dashes of 21, so fit is 2.1 and the pattern
        // becomes 12.6 and 8.4.
        float count = Math.Max(1, MathF.Round(measure.Length / period));
        float fit = measure.Length / count / period * size.Scale;
        return SKPathEffect.CreateDash([pattern[0] * fit, pattern[1] * fit], 0);
    }

    private void PaintRim(SKPath outline)
    {
        canvas.Save();
        // Without the clip, the outer half of this stroke would paint over the cut edge. Inside,
        // the line later covers its own half width and leaves the rim.
        canvas.ClipPath(outline, antialias: true);
        Stroke(outline, size.Line + 2 * style.Rim * size.Scale, Rgba.White, SKPaintStyle.Stroke);
        canvas.Restore();
    }

    private void PaintRays()
    {
        const int count = 12;
        // Longer than the way from the middle to any corner, so the rays' outer ends are not seen.
        int reach = size.Width + size.Height;
        var middle = new SKPoint(_box.MidX, _box.MidY);
        using var rays = new SKPathBuilder();
        // Rays are 30 degrees apart and 12 wide; the 0.3 in Point turns them all by 9 degrees.
        for (int i = 0; i < count; i++) rays.AddPoly([middle, Point(i - 0.2f), Point(i + 0.2f)], true);
        using var path = rays.Detach();
        Fill(path, Rgba.White.Faded(style.Rays));

        SKPoint Point(float ray)
        {
            var (sin, cos) = MathF.SinCos(MathF.Tau * (ray + 0.3f) / count);
            return new SKPoint(middle.X + sin * reach, middle.Y - cos * reach);
        }
    }

    /// <summary>Paints one column of dots and repeats it, since a screen has thousands.</summary>
    private void PaintDots()
    {
        int step = Math.Max(1, (int)MathF.Round(style.DotStep * size.Scale));
        int start = (int)(_box.Top + _box.Height * 0.45f);
        int height = (int)MathF.Ceiling(_box.Bottom) - start;
        using var column = SKSurface.Create(new SKImageInfo(2 * step, height, SKColorType.Rgba8888, SKAlphaType.Premul));
        using var ink = new SKPaint { IsAntialias = true, Color = style.Dots.ToSkia() };
        // Runs one row past the end, since the upper part of those dots still shows. Radii grow
        // downwards to 0.7 of a step at full height, just under half the diagonal distance of
        // neighbours (0.707), so dots do not merge there.
        for (int y = step; y < height + step; y += step)
        {
            float radius = 0.7f * step * y / height;
            // Rows alternate. With a step of 10 the tile is 20 wide: odd rows have a dot at 10,
            // even ones a half at 0 and a half at 20, which meet when the tile repeats.
            int middle = y / step % 2 * step;
            column.Canvas.DrawCircle(middle, y, radius, ink);
            column.Canvas.DrawCircle(middle + 2 * step, y, radius, ink);
        }
        using var image = column.Snapshot();
        // Repeats sideways only; the translation brings the tile's first row to the start.
        using var dots = image.ToShader(SKShaderTileMode.Repeat, SKShaderTileMode.Decal, SKSamplingOptions.Default,
            SKMatrix.CreateTranslation(0, start));
        using var paint = new SKPaint { Shader = dots };
        canvas.DrawRect(_box with { Top = start }, paint);
    }

    private void PaintSweep()
    {
        var colour = style.Sweep;
        // Clamping keeps the full colour left of the start and nothing right of the end. Both ends
        // share red, green and blue, so just the opacity changes.
        using var shader = SKShader.CreateLinearGradient(new SKPoint(SweepStart * size.Scale, 0), new SKPoint(SweepEnd * size.Scale, 0),
            [colour.ToSkia(), (colour with { A = 0 }).ToSkia()], SKShaderTileMode.Clamp);
        using var paint = new SKPaint { Shader = shader };
        canvas.DrawPaint(paint);
    }

    private void PaintShine()
    {
        float inset = 3 * size.Scale;
        float height = style.Shine * size.Scale;
        float left = _box.Left + Math.Min(size.Height, size.Width) / 4f;
        // A strip narrower than it is high has no room for its round ends and is left out.
        if (_box.Right - inset - left < height) return;
        using var light = Outlines.Round(new SKRect(left, _box.Top + inset / 2, _box.Right - inset, _box.Top + inset / 2 + height),
            [height / 2, height / 2, height / 2, height / 2]);
        Fill(light, Rgba.White.Faded(0.45f));
    }

    private void Fill(SKPath path, Shade shade)
    {
        // The gradient spans the path's own bounds, so a face above a lip still runs through both
        // colours in full.
        var (top, bottom) = (new SKPoint(0, path.Bounds.Top), new SKPoint(0, path.Bounds.Bottom));
        using var shader = shade.Top == shade.Bottom ? null
            : SKShader.CreateLinearGradient(top, bottom, [shade.Top.ToSkia(), shade.Bottom.ToSkia()], SKShaderTileMode.Clamp);
        // The paint's own alpha would weaken the two colours.
        using var paint = new SKPaint { IsAntialias = true, Shader = shader, Color = shader == null ? shade.Top.ToSkia() : SKColors.Black };
        canvas.DrawPath(path, paint);
    }

    /// <summary>
    /// The effect stays the caller's to dispose; null draws an unbroken line.
    /// </summary>
    private void Stroke(SKPath path, float width, Rgba colour, SKPaintStyle how, SKPathEffect? effect = null)
    {
        using var paint = new SKPaint
        {
            IsAntialias = true,
            Color = colour.ToSkia(),
            Style = how,
            StrokeWidth = width,
            StrokeJoin = how == SKPaintStyle.Stroke && HasPoints ? SKStrokeJoin.Miter : SKStrokeJoin.Round,
            PathEffect = effect,
        };
        canvas.DrawPath(path, paint);
    }
}
