using Talvik.Inventory;

namespace Talvik.Chests;

/// <summary>The offer to fight on after a defeat.</summary>
public sealed class DungeonReviveScreenModel
{
    public required ItemCostModel ReviveCost;

    /// <summary>The loot that a revive keeps and quitting loses.</summary>
    public List<LootEntryModel> CurrentLoot = [];
    public Action? OnRevive;

    /// <summary>Ends the run.</summary>
    public Action? OnDismiss;
}
