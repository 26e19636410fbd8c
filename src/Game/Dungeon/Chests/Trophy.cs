using Talvik.Inventory;
using Talvik.Roster;

namespace Talvik.Chests;

/// <summary>
/// The last chest of a run finishes something, so that nobody comes home with nothing but beginnings. If nothing in it does so by itself, its
/// tokens are for the next rank of one hero, rather somebody of the squad.
/// </summary>
/// <param name="bag">What the run has brought so far.</param>
public sealed class Trophy(CharacterService heroes, IReadOnlyDictionary<Item, int> bag)
{
    /// <summary>So many tokens it adds at most to its own, and only where the whole run has finished nothing.</summary>
    private const int MostAdded = 12;

    /// <param name="found">What the chest would hold.</param>
    /// <returns>What it holds.</returns>
    public List<ItemQuantity> PutInto(List<ItemQuantity> found, List<CharacterConfig> squad)
    {
        var loot = found.GroupBy(static entry => entry.Item)
            .ToDictionary(static same => same.Key, static same => same.Sum(static entry => entry.Quantity));
        // Whoever is still to be found keeps theirs.
        var tokens = loot.Keys.Where(item => item.Character is { } owner && heroes.State(owner).Unlocked).ToList();
        if (loot.Any(entry => IsWhole(entry.Key, entry.Value))) return found;
        int held = tokens.Sum(item => loot[item]), most = held + (bag.Any(entry => IsWhole(entry.Key, more: 0)) ? 0 : MostAdded);
        if (heroes.UnlockedCharacters.Where(hero => MissingOf(hero) > 0 && !heroes.CanRankUpCharacter(hero))
            .OrderByDescending(hero => MissingOf(hero) <= most).ThenByDescending(squad.Contains).ThenBy(MissingOf)
            .FirstOrDefault() is not { } chosen) return found;
        if (tokens.Count == 0 && MissingOf(chosen) > most) return found;

        int given = MissingOf(chosen) <= most ? MissingOf(chosen) : held, left = given;
        foreach (var item in tokens.OrderByDescending(item => item.Character == chosen))
        {
            int taken = Math.Min(left, loot[item]);
            (loot[item], left) = (loot[item] - taken, left - taken);
        }
        loot[new Item(chosen)] = given;
        return [.. loot.Where(static entry => entry.Value > 0).Select(static entry => new ItemQuantity(entry.Key, entry.Value))];
    }

    /// <summary>It can be used at home at once, and could not be before the run.</summary>
    /// <param name="more">How many of it come to those in the bag.</param>
    private bool IsWhole(Item item, int more) => item switch
    {
        { Character: { } hero } => CostOf(hero) is { } cost && heroes.State(hero).Tokens < cost
            && heroes.State(hero).Tokens + bag.GetValueOrDefault(item) + more >= cost,
        _ => item.Type is ItemType.Summon or ItemType.PotionRecipe,
    };

    /// <summary>How many tokens a hero still lacks for their next rank. None at the last one.</summary>
    private int MissingOf(CharacterConfig hero) =>
        CostOf(hero) is { } cost ? cost - heroes.State(hero).Tokens - bag.GetValueOrDefault(new Item(hero)) : 0;

    private int? CostOf(CharacterConfig hero) => hero.GetNextRankCost(heroes.State(hero));
}
