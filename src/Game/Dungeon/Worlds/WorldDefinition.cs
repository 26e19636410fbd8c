using Engine.Content;
using Engine.Ui;
using Engine.Values;
using Talvik.Generation;

namespace Talvik.Worlds;

/// <summary>A place on the map of realms, with the realm that waits there.</summary>
public sealed class WorldDefinition : Asset
{
    /// <summary>By which saved games and settings from outside know it.</summary>
    [Authored(IsId = true)] public string ID = "";

    /// <summary>The lowest one still locked is the next to open.</summary>
    public int Order;
    public Sprite? Icon;
    public Sprite? LockedIcon;
    public Sprite? Background;
    public string Name = "";

    /// <summary>The name runs from one to the other.</summary>
    public Colour NameGradientTop = Colour.White;
    public Colour NameGradientBottom = Colour.White;

    /// <summary>Counted from 0.</summary>
    [Authored(Min = 0)] public int PlayerLevelRequired;

    /// <summary>None for a place that is still empty.</summary>
    public DungeonInstanceDefinition? DungeonDefinition;
}
