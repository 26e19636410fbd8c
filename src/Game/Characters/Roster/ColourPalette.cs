using Engine.Values;

namespace Talvik.Roster;

/// <summary>The colours of panels that belong to a clique or a rarity.</summary>
public sealed class ColourPalette
{
    public Colour BackgroundColour = Colour.White;
    public Colour GradientColour = Colour.White;
    public Colour BannerColour = Colour.White;
    public Colour AltBannerColour = Colour.White;
}
