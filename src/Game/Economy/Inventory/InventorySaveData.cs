/*
 * Gives the saved form of the inventory: a list of categories, each with its items as ids and
 * counts.
 */
namespace Talvik.Inventory;

public sealed class InventorySaveData
{
    public List<InventoryCategorySaveData>? InventoryCategories;
}

public sealed class InventoryCategorySaveData
{
    public InventoryItemType Type;
    public List<InventoryItemSaveData>? Items;
}

public sealed class InventoryItemSaveData
{
    public string? Id;
    public int Quantity;
}
