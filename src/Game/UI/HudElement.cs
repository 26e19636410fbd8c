namespace Talvik.UI;

/// <summary>The groups of the HUD that are shown and hidden together.</summary>
[Flags]
public enum HudElement
{
    None = 0,

    /// <summary>What the player fights with.</summary>
    Player = 1,

    /// <summary>Loot, quests, map and pause.</summary>
    Extras = 2,
    All = Player | Extras,
}
