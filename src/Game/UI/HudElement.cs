namespace Talvik.UI;

/// <summary>The parts of the fight's own interface that come and go together.</summary>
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
