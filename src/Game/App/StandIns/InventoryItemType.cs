namespace Talvik.Inventory;

// STAND-IN: the inventory's own kinds of items
public enum InventoryItemType { Stat, Items, Upgrade, Potion, PotionIngredient }
