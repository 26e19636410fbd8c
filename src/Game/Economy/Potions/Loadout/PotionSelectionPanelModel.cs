using Engine.Ui;
using Engine.Values;

namespace Talvik.Potions;

/// <summary>A kind of potion that the player owns.</summary>
public sealed class PotionSelectionPanelModel
{
    public bool IsEquipped;
    public bool Selected;
    public string Name = "";
    public Sprite? Icon;
    public Colour Colour = Colour.White;

    /// <summary>How many stay at home.</summary>
    public int Quantity;
    public Action? OnClicked;
    public Action? OnViewClicked;
}
