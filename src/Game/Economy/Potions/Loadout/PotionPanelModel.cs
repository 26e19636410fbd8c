using Engine.Ui;
using Engine.Values;

namespace Talvik.Potions;

/// <summary>A pocket of the kit bag.</summary>
public sealed class PotionPanelModel
{
    public bool Highlight;
    public bool IsUnlocked;
    public bool IsEmpty;
    public Sprite? Icon;
    public Colour Colour = Colour.White;

    /// <summary>How many potions it will carry into the run.</summary>
    public int Quantity;
    public Action? OnClicked;
}
