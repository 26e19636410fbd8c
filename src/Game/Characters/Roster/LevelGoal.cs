using Talvik.Inventory;

namespace Talvik.Roster;

/// <summary>The first level of a squad that its purse does not pay for yet.</summary>
/// <param name="Hero">Whose level it is.</param>
/// <param name="Price">Of that level and of all before it, so that players can compare it with their purse.</param>
/// <param name="Levels">How many these are.</param>
/// <param name="Held">How much of an item there is for them.</param>
public sealed record LevelGoal(CharacterConfig Hero, List<InventoryItemQuantity> Price, int Levels, Func<InventoryItemDefinition, int> Held)
{
    /// <summary>What finds for it are good for: if the purse pays for other levels already, these count.</summary>
    public string Use => Levels switch { 1 => $"{Hero.Name}'s level", 2 => "for 1 level", _ => $"for {Levels - 1} levels" };

    public IEnumerable<InventoryItemQuantity> Missing => Price.Select(part => part with { Quantity = part.Quantity - Held(part.Item!) })
        .Where(static part => part.Quantity > 0);

    /// <summary>How much of an item the level costs; 0 if it needs none.</summary>
    public int PriceIn(InventoryItemDefinition item) => Price.Where(part => part.Item == item).Sum(static part => part.Quantity);
}
