using Engine.Rendering;
using SkiaSharp;

namespace Engine.Painting;

/// <summary>
/// A small picture in the atlas. It knows how it is painted, so it may be kept for good: if its place was given
/// to others meanwhile, it is painted anew when next wanted.
/// </summary>
public abstract class Stamp
{
    private readonly Atlas _atlas;
    private Task<SKImage>? _prepared;

    private protected Stamp(Atlas atlas, int width, int height)
    {
        _atlas = atlas;
        PaintedWidth = width;
        PaintedHeight = height;
    }

    /// <summary>What it takes on the page, with the room for shadow and edge.</summary>
    internal int PaintedWidth { get; }

    internal int PaintedHeight { get; }

    internal Texture? Page { get; set; }

    internal int X { get; set; }

    internal int Y { get; set; }

    internal long LastUse { get; set; }

    private SKImageInfo Format => new(PaintedWidth, PaintedHeight, SKColorType.Rgba8888, SKAlphaType.Premul);

    /// <summary>False while a worker still prepares the picture.</summary>
    internal virtual bool CanBePainted => true;

    /// <summary>If it loses its place, some frames pass before it can be seen again.</summary>
    internal virtual bool IsPaintedAside => false;

    /// <summary>Has a worker paint it, so that its first use costs only a copy. A loading screen may wait for the end.</summary>
    public Task Prepare() => Page == null ? _prepared ??= Task.Run(PaintAside) : Task.CompletedTask;

    /// <summary>Paints from the upper left corner of the picture; also called by workers.</summary>
    internal abstract void Paint(SKCanvas canvas);

    /// <param name="place">Where its upper left pixel lies in memory, on the page.</param>
    /// <param name="stride">Bytes from one row of the page to the next.</param>
    internal void PaintOnPage(nint place, int stride)
    {
        if (_prepared == null)
        {
            using var surface = SKSurface.Create(Format, place, stride);
            surface.Canvas.Clear();
            Paint(surface.Canvas);
            surface.Flush();
            return;
        }
        using var image = _prepared.GetAwaiter().GetResult();
        image.ReadPixels(Format, place, stride);
        _prepared = null;
    }

    private SKImage PaintAside()
    {
        using var surface = SKSurface.Create(Format);
        Paint(surface.Canvas);
        return surface.Snapshot();
    }

    /// <summary>Puts the picture on a page if it is not there yet.</summary>
    private protected bool Provide() => _atlas.Provide(this);

    /// <summary>Writes a part of the painted picture, given in its own pixels from the upper left corner.</summary>
    private protected ref Quad Write(QuadList into, float left, float top, float width, float height,
        float fromX, float fromY, float fromWidth, float fromHeight, Rgba tint)
    {
        ref var quad = ref into.Add();
        quad.Page = Page!;
        (quad.Left, quad.Top, quad.Right, quad.Bottom) = (left, top, left + width, top - height);
        var (perX, perY) = (1f / Page!.Width, 1f / Page.Height);
        (quad.U0, quad.U1) = ((X + fromX) * perX, (X + fromX + fromWidth) * perX);
        (quad.V0, quad.V1) = ((Y + fromY) * perY, (Y + fromY + fromHeight) * perY);
        quad.TopColour = quad.BottomColour = tint;
        return ref quad;
    }
}
