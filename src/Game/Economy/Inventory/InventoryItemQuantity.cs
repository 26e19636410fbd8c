namespace Talvik.Inventory;

/// <summary>An item and a count: a price, a reward, or a change of the inventory.</summary>
public record struct InventoryItemQuantity(InventoryItemDefinition? Item, int Quantity)
{
    public InventoryItemDefinition? Item = Item;
    public int Quantity = Quantity;
}
