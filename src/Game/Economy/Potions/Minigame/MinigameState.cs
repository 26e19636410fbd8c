using Talvik.Inventory;

namespace Talvik.Potions;

/// <summary>How far a brew by hand has come.</summary>
/// <param name="ItemsAdded">One set for the whole minigame, changed in place.</param>
/// <param name="LastItemsAdded">What the latest action tipped in; nothing after any other action.</param>
public readonly record struct MinigameState(
    bool BurnerLit, HashSet<InventoryItemDefinition> ItemsAdded, InventoryItemQuantity LastItemsAdded);
