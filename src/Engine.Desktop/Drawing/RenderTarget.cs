/*
 * Binds a frame buffer and turns areas given in picture pixels into real ones. Clear starts a
 * picture, Begin readies a view of the world within it, and End gives the whole area back to
 * whatever is drawn next.
 */
using Engine.Rendering;
using Raylib_cs;

namespace Engine.Desktop.Drawing;

/// <summary>What is drawn on: the window, or a frame buffer behind it.</summary>
/// <param name="samples">Real pixels along each side of a pixel.</param>
internal class RenderTarget(uint frameBuffer, int samples)
{
    /// <summary>
    /// True from Clear to the first Begin, which can then skip clearing the depths again.
    /// </summary>
    private bool _isFresh;

    public int Width { get; protected set; }
    public int Height { get; protected set; }

    /// <summary>The same area in real pixels.</summary>
    public Area Scale(in Area area) => new(area.Left * samples, area.Bottom * samples, area.Right * samples, area.Top * samples);

    public void Clear()
    {
        Bind();
        Rlgl.ClearScreenBuffers();
        _isFresh = true;
    }

    /// <summary>For a view of the world, which needs clean depths.</summary>
    public void Begin(in Area viewport, in Area visible)
    {
        Bind();
        Viewport(Scale(viewport));
        bool whole = visible.Left <= 0 && visible.Bottom <= 0 && visible.Right >= Width && visible.Top >= Height;
        if (!whole)
        {
            var (left, bottom, width, height) = Pixels(Scale(visible));
            Rlgl.EnableScissorTest();
            Rlgl.Scissor(left, bottom, width, height);
        }
        // Comes after the scissor, which also limits clearing, so depths outside the visible part
        // stay.
        if (!_isFresh) ClearDepths();
        _isFresh = false;
    }

    /// <summary>
    /// Must follow Begin, or the scissor would go on cutting later drawing.
    /// </summary>
    public void End()
    {
        Rlgl.DisableScissorTest();
        Viewport(Scale(new Area(0, 0, Width, Height)));
    }

    private void Bind()
    {
        Rlgl.EnableFramebuffer(frameBuffer);
        Viewport(Scale(new Area(0, 0, Width, Height)));
    }

    private static void Viewport(in Area area)
    {
        var (left, bottom, width, height) = Pixels(area);
        Rlgl.Viewport(left, bottom, width, height);
    }

    /// <summary>
    /// Rounds edges, not sizes, so that neighbours meet: 0 to 3.4 and 3.4 to 6.8 become 3 and 4
    /// wide, 7 together.
    /// </summary>
    private static (int Left, int Bottom, int Width, int Height) Pixels(in Area area)
    {
        int left = (int)MathF.Round(area.Left), bottom = (int)MathF.Round(area.Bottom);
        return (left, bottom, (int)MathF.Round(area.Right) - left, (int)MathF.Round(area.Top) - bottom);
    }

    private static void ClearDepths()
    {
        // The clear below covers colours too, so they are masked, then unmasked for later drawing.
        Rlgl.ColorMask(false, false, false, false);
        Rlgl.ClearScreenBuffers();
        Rlgl.ColorMask(true, true, true, true);
    }
}
