/*
 * Gives each kind of reward an explicit number, independent of declaration order.
 */
namespace Talvik.Inventory;

public enum ItemType
{
    InventoryItem = 0,
    CharacterToken = 1,
    Summon = 2,
    PotionRecipe = 3,
    PlayerXp = 4,
}
