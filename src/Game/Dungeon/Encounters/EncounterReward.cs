using Engine.Content;
using Talvik.Inventory;
using Talvik.Loot;

namespace Talvik.Encounters;

/// <summary>What a room gives.</summary>
public record struct EncounterReward
{
    /// <summary>Template of the room's chest.</summary>
    public Template? VisualChestPrefab;
    public BaseLootTableDefinition? LootTable;

    /// <summary>Drawn from the table when the run begins.</summary>
    public List<ItemQuantity>? Loot;
}
