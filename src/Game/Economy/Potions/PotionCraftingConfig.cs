using Talvik.Inventory;

namespace Talvik.Potions;

/// <summary>What brewing costs.</summary>
public struct PotionCraftingConfig
{
    /// <summary>The price of unlocking each brewing slot.</summary>
    public InventoryItemQuantity[]? SlotUnlockCosts;
    public InventoryItemDefinition? PotionCostCurrency;

    /// <summary>Seconds of brewing that one payment skips.</summary>
    public int PotionSkipInterval;
    public InventoryItemQuantity PotionSkipIntervalCost;
    public int PlayerLevelRequiredToUnlock;
}
