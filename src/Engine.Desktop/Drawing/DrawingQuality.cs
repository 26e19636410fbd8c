namespace Engine.Desktop.Drawing;

/// <summary>How much work goes into a pixel.</summary>
/// <param name="Smooth">Whether the window smooths edges.</param>
/// <param name="ShadowTaps">16 or 4 looks into the shadow map.</param>
public sealed record DrawingQuality(bool Smooth, int ShadowTaps)
{
    public static readonly DrawingQuality Fine = new(true, 16);

    /// <summary>For machines without a graphics card, which draw on the processor.</summary>
    public static readonly DrawingQuality Plain = new(false, 4);
}
