using Engine.Content;
using Engine.Ui;
using Engine.Values;
using Talvik.Generation;

namespace Talvik.Worlds;

/// <summary>A place on the map of realms, with the realm that waits there.</summary>
public sealed class WorldDefinition : Asset
{
    /// <summary>Identifies the world in saved games and in the remote configuration.</summary>
    [Authored(IsId = true)] public string ID = "";

    /// <summary>Unlock order: the locked world with the lowest number opens next.</summary>
    public int Order;
    public Sprite? Icon;
    public Sprite? LockedIcon;
    public Sprite? Background;
    public string Name = "";

    /// <summary>The two colours of the gradient in which the name is written.</summary>
    public Colour NameGradientTop = Colour.White;
    public Colour NameGradientBottom = Colour.White;

    /// <summary>The player level that opens the world, counted from 0.</summary>
    [Authored(Min = 0)] public int PlayerLevelRequired;

    /// <summary>The world's realm; none for a world that cannot be played yet.</summary>
    public DungeonInstanceDefinition? DungeonDefinition;
}
