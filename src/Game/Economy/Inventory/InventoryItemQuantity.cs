namespace Talvik.Inventory;

/// <summary>So many of an item: a price, a reward, or a change of what is held.</summary>
public record struct InventoryItemQuantity(InventoryItemDefinition? Item, int Quantity)
{
    public InventoryItemDefinition? Item = Item;
    public int Quantity = Quantity;
}
