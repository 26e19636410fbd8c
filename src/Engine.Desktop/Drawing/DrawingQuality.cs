using Engine.Figures;

namespace Engine.Desktop.Drawing;

/// <summary>How much work goes into a pixel.</summary>
/// <param name="Smooth">Whether the window smooths edges.</param>
/// <param name="ShadowTaps">16 or 4 looks into the shadow map.</param>
/// <param name="Figures">How finely the figures to be drawn are built.</param>
public sealed record DrawingQuality(bool Smooth, int ShadowTaps, FigureProfile Figures)
{
    public static readonly DrawingQuality Fine = new(true, 16, FigureProfile.Fine);

    /// <summary>For machines without a graphics card, which draw on the processor.</summary>
    public static readonly DrawingQuality Plain = new(false, 4, FigureProfile.Plain);

    /// <summary>Only a guess before a window is open.</summary>
    public static DrawingQuality Likely => GraphicsCard.IsProbablyMissing ? Plain : Fine;
}
