using Talvik.Inventory;

namespace Talvik.Crafting;

/// <summary>Items that turn into other items at once.</summary>
public struct RecipeDefinition
{
    /// <summary>What the player gets.</summary>
    public InventoryItemQuantity[]? Rewards;

    /// <summary>What the player gives up.</summary>
    public InventoryItemQuantity[]? Cost;
}
