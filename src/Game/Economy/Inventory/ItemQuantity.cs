/*
 * Pairs an Item with a count, and offers constructors that wrap each specific kind of reward in an
 * Item first. Two values are equal if both item and count are.
 */
using Talvik.Abilities;
using Talvik.Potions;
using Talvik.Roster;

namespace Talvik.Inventory;

/// <summary>A reward of any kind, and a count.</summary>
public record struct ItemQuantity(Item Item, int Quantity)
{
    /// <summary>
    /// Declared by hand so that the record has a writable field here instead of a generated
    /// property.
    /// </summary>
    public Item Item = Item;
    public int Quantity = Quantity;

    public ItemQuantity(InventoryItemQuantity items) : this(new Item(items.Item!), items.Quantity)
    {
    }

    public ItemQuantity(InventoryItemDefinition item, int quantity) : this(new Item(item), quantity)
    {
    }

    public ItemQuantity(CharacterConfig character, int quantity) : this(new Item(character), quantity)
    {
    }

    public ItemQuantity(SummonAbility summon, int quantity) : this(new Item(summon), quantity)
    {
    }

    public ItemQuantity(PotionRecipe recipe, int quantity) : this(new Item(recipe), quantity)
    {
    }
}
