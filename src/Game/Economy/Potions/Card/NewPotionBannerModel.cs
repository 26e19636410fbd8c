using Engine.Ui;
using Engine.Values;

namespace Talvik.Potions;

/// <summary>The "+1" for a claimed brew.</summary>
public sealed class NewPotionBannerModel
{
    public Sprite? Icon;
    public Colour Colour;
    public string Name = "";
}
