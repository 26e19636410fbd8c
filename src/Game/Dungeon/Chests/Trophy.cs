using Talvik.Inventory;
using Talvik.Roster;

namespace Talvik.Chests;

/// <summary>
/// The last chest of a run finishes something, so that nobody comes home with nothing but beginnings. If nothing in it does so by itself, its
/// tokens are for the next rank of one hero, rather somebody of the squad. What is left of those for heroes who stayed at home is for the
/// squad too: they have just won it.
/// </summary>
/// <param name="bag">What the run has brought so far.</param>
public sealed class Trophy(CharacterService heroes, IReadOnlyDictionary<Item, int> bag)
{
    /// <summary>So many tokens it adds at most to its own: the first where the whole run has finished nothing.</summary>
    private const int MostAdded = 12, MostAddedToMore = 3;

    /// <param name="found">What the chest would hold.</param>
    /// <returns>What it holds.</returns>
    public List<ItemQuantity> PutInto(List<ItemQuantity> found, List<CharacterConfig> squad)
    {
        var loot = found.GroupBy(static entry => entry.Item)
            .ToDictionary(static same => same.Key, static same => same.Sum(static entry => entry.Quantity));
        if (!loot.Any(entry => IsWhole(entry.Key, entry.Value))) Finish(loot, squad);
        PassOn(loot, squad);
        return [.. loot.Where(static entry => entry.Value > 0).Select(static entry => new ItemQuantity(entry.Key, entry.Value))];
    }

    private void Finish(Dictionary<Item, int> loot, List<CharacterConfig> squad)
    {
        var tokens = loot.Keys.Where(IsAtHome).ToList();
        int held = tokens.Sum(item => loot[item]);
        int most = held + (bag.Any(entry => IsWhole(entry.Key, more: 0)) ? MostAddedToMore : MostAdded);
        // Diplomas may already stand in for what somebody lacks: their rank would be no news. Nobody wants one for a hero who stays at home, though.
        var growing = heroes.UnlockedCharacters.Where(hero => MissingOf(hero) > 0)
            .OrderByDescending(squad.Contains).ThenBy(heroes.CanRankUpCharacter).ThenBy(MissingOf).ToList();
        if ((growing.Find(hero => MissingOf(hero) <= most) ?? growing.FirstOrDefault()) is not { } chosen) return;
        if (tokens.Count == 0 && MissingOf(chosen) > most) return;

        int given = MissingOf(chosen) <= most ? MissingOf(chosen) : held, left = given;
        foreach (var item in tokens.OrderByDescending(item => item.Character == chosen))
        {
            int taken = Math.Min(left, loot[item]);
            (loot[item], left) = (loot[item] - taken, left - taken);
        }
        loot[new Item(chosen)] = given;
    }

    /// <summary>Whoever of the squad lacks the fewest comes first, and nobody is given more than their next rank takes.</summary>
    private void PassOn(Dictionary<Item, int> loot, List<CharacterConfig> squad)
    {
        foreach (var item in loot.Keys.Where(item => IsAtHome(item) && !squad.Contains(item.Character!) && !IsWhole(item, loot[item])).ToList())
        {
            while (loot[item] > 0 && squad.Where(hero => LackOf(hero) > 0).MinBy(LackOf) is { } hero)
            {
                int given = Math.Min(loot[item], LackOf(hero));
                loot[item] -= given;
                loot[new Item(hero)] = loot.GetValueOrDefault(new Item(hero)) + given;
            }
        }

        int LackOf(CharacterConfig hero) => MissingOf(hero) - loot.GetValueOrDefault(new Item(hero));
    }

    /// <summary>Tokens of a hero who is still to be found stay theirs.</summary>
    private bool IsAtHome(Item item) => item.Character is { } owner && heroes.State(owner).Unlocked;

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
