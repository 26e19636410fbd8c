using Talvik.Inventory;
using Talvik.Roster;

namespace Talvik.Chests;

/// <summary>
/// The last chest of a run finishes something, so that nobody comes home with nothing but beginnings. If nothing in it does so by itself, its
/// tokens are for one hero of the squad, whoever lacks the fewest for their next rank.
/// </summary>
/// <param name="bag">What the run has brought so far.</param>
public sealed class Trophy(CharacterService heroes, IReadOnlyDictionary<Item, int> bag)
{
    /// <summary>So many tokens it adds at most, and only if the whole run has finished nothing.</summary>
    private const int MostAdded = 6;

    /// <param name="found">What the chest would hold.</param>
    /// <returns>What it holds.</returns>
    public List<ItemQuantity> PutInto(List<ItemQuantity> found, List<CharacterConfig> squad)
    {
        var loot = found.GroupBy(static entry => entry.Item)
            .ToDictionary(static same => same.Key, static same => same.Sum(static entry => entry.Quantity));
        if (loot.Any(entry => IsWhole(entry.Key, entry.Value))) return found;
        if (squad.FindAll(hero => MissingOf(hero) > 0 && !heroes.CanRankUpCharacter(hero)).MinBy(MissingOf) is not { } hero) return found;
        var tokens = new Item(hero);
        int missing = MissingOf(hero) - loot.GetValueOrDefault(tokens);
        var others = loot.Keys.Where(item => item.Character is { } other && other != hero && heroes.State(other).Unlocked).ToList();
        int added = Math.Max(0, missing - others.Sum(item => loot[item]));
        if (added > MostAdded || bag.Any(entry => IsWhole(entry.Key, more: 0))) added = 0;
        loot[tokens] = loot.GetValueOrDefault(tokens) + added;
        missing -= added;
        foreach (var item in others)
        {
            int moved = Math.Min(missing, loot[item]);
            (loot[item], loot[tokens], missing) = (loot[item] - moved, loot[tokens] + moved, missing - moved);
        }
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

    /// <summary>How many tokens a hero still lacks for their next rank. None are missing where there is none, or who is no student.</summary>
    private int MissingOf(CharacterConfig hero) => heroes.AllStates.ContainsKey(hero) && CostOf(hero) is { } cost
        ? cost - heroes.State(hero).Tokens - bag.GetValueOrDefault(new Item(hero)) : 0;

    private int? CostOf(CharacterConfig hero) => heroes.State(hero) is var state
        ? hero.StatsConfig?.RankConfig?.GetRank(state.Unlocked ? state.Rank + 1 : 0)?.TokenCost : null;
}
