using Talvik.Inventory;

namespace Talvik.Roster;

/// <summary>The next level of a hero, and what it takes.</summary>
/// <param name="Hero">Whose level it is.</param>
/// <param name="Held">How much of an item there is for it.</param>
public sealed record LevelGoal(CharacterConfig Hero, List<InventoryItemQuantity> Price, Func<InventoryItemDefinition, int> Held)
{
    public IEnumerable<InventoryItemQuantity> Missing => Price.Select(part => part with { Quantity = part.Quantity - Held(part.Item!) })
        .Where(static part => part.Quantity > 0);

    /// <summary>How much of an item the level costs; 0 if it needs none.</summary>
    public int PriceIn(InventoryItemDefinition item) => Price.Where(part => part.Item == item).Sum(static part => part.Quantity);
}
