using Engine.Content;
using Engine.Ui;
using Engine.Values;
using Talvik.Audio;

namespace Talvik.Roster;

/// <summary>How rare a hero or a thing is, and how that looks.</summary>
public sealed class Rarity : Asset
{
    public string Name = "";
    public Colour Colour = Colour.White;
    public ColourPalette ColourPalette = new();

    /// <summary>Around pictures, around small ones, and around and behind rewards.</summary>
    public Sprite? RarityFrame;
    public Sprite? SmallRarityFrame;
    public Sprite? RewardFrame;
    public Sprite? RewardBubble;

    /// <summary>The two colours of the gradient in which names of this rarity are written.</summary>
    public Colour TextUpperColour = Colour.White;
    public Colour TextLowerColour = Colour.White;

    /// <summary>What lies on the floor when a room drops something so rare.</summary>
    public Template? LootTemplate;

    /// <summary>Played when something so rare is shown for the first time.</summary>
    public AudioDefinition? RevealSound;

    /// <summary>Sort order; the rarest has the highest.</summary>
    public int Order;
}
