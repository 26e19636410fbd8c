using Engine.Content;
using Engine.Ui;
using Engine.Values;

namespace Talvik.Potions;

/// <summary>What a potion is good for.</summary>
public sealed class PotionType : Asset
{
    public string Name = "";
    public Colour Colour = Colour.White;
    public Sprite? Icon;
}
