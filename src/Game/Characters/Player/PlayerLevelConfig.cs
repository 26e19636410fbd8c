using Engine.Content;
using Talvik.Inventory;

namespace Talvik.Player;

/// <summary>What each level of the player takes and gives. The first one is level 0, where everybody starts.</summary>
public sealed class PlayerLevelConfig : Asset
{
    [Authored] private List<PlayerLevelEntry> _levels = [];

    public List<PlayerLevelEntry> Levels => _levels;
    public int MaxLevel => _levels.Count - 1;
}

public sealed class PlayerLevelEntry
{
    /// <summary>Experience needed to reach this level from the one below.</summary>
    [Authored(Min = 0)] public int XPRequired;

    /// <summary>Can be claimed once the level is reached.</summary>
    public List<InventoryItemQuantity> Rewards = [];
}
