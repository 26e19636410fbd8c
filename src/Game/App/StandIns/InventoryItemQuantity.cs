namespace Talvik.Inventory;

// STAND-IN: the inventory's own record of an item and a count
public struct InventoryItemQuantity
{
    public InventoryItemDefinition? Item;
    public int Quantity;
}
