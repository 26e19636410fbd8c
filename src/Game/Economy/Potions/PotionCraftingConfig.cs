using Talvik.Inventory;

namespace Talvik.Potions;

/// <summary>What brewing costs.</summary>
public struct PotionCraftingConfig
{
    /// <summary>One for each slot.</summary>
    public InventoryItemQuantity[]? SlotUnlockCosts;
    public InventoryItemDefinition? PotionCostCurrency;

    /// <summary>Seconds of brewing that one payment skips.</summary>
    public int PotionSkipInterval;
    public InventoryItemQuantity PotionSkipIntervalCost;
    public int PlayerLevelRequiredToUnlock;
}
