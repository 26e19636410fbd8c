namespace Talvik.Inventory;

/// <summary>The categories of the inventory.</summary>
public enum InventoryItemType
{
    Stat = 0,
    Items = 1,
    Upgrade = 2,
    Potion = 3,
    PotionIngredient = 4,
}
