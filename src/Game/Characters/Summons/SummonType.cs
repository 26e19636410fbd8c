using Engine.Content;
using Engine.Ui;
using Engine.Values;

namespace Talvik.Summons;

/// <summary>What a summoned ally is good at.</summary>
public sealed class SummonType : Asset
{
    public Sprite? Icon;
    public string Name = "";
    public Colour Colour = Colour.White;
}
