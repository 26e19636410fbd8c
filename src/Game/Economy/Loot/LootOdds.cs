/*
 * Works out, without rolling, what each row of a loot table can give and with what chance. List
 * picks the way by row type: bundles are always broken up into their items, random rows only when
 * asked, and other rows pass unchanged. The chance of a line is the row's own chance times that of
 * the rarity, divided among the things that share it. It mirrors the rules by which LootDraw
 * drops, so a change to one usually needs the same in the other.
 */
using Talvik.Roster;
using LootTableEntry = Talvik.Loot.LootTableDefinition.LootTableEntry;

namespace Talvik.Loot;

/// <summary>Turns the rows of a loot table into the lines of a list of odds.</summary>
/// <param name="chances">The chance of each rarity that can be rolled.</param>
internal sealed class LootOdds(Dictionary<Rarity, float> chances, LootSources sources)
{
    public IEnumerable<LootTableEntry> List(LootTableEntry row, bool unroll) => row.ItemType switch
    {
        LootItemType.InventoryItemTable => ListBundles(row),
        LootItemType.RandomPotionIngredient when unroll => Share(row, sources.Ingredients, item => item.Rarity,
            item => new() { ItemType = LootItemType.InventoryItem, InventoryDefinition = item }),
        LootItemType.RandomCharacterToken when unroll => ListTokens(row),
        LootItemType.RandomSummon when unroll => Share(row, sources.LockedSummons, summon => summon.SummonModule?.Rarity,
            summon => new() { ItemType = LootItemType.Summon, Summon = summon }),
        LootItemType.RandomPotionRecipe when unroll => Share(row, sources.LockedRecipes, recipe => recipe.Result.Rarity,
            recipe => new() { ItemType = LootItemType.PotionRecipe, PotionRecipe = recipe }),
        _ => [row],
    };

    /// <summary>Only heroes who can use tokens are listed. For a rarity in which nobody can, the table gives something else.</summary>
    private List<LootTableEntry> ListTokens(LootTableEntry row)
    {
        // Weigh gets all needy heroes and not just the peers, because the next missing hero may be
        // of another rarity and still take part in this one.
        var needy = sources.FindNeedy(row.ElementalType);
        var lines = Share(row, needy, hero => hero.Rarity, hero => new() { ItemType = LootItemType.CharacterToken, Character = hero },
                peers => sources.Weigh(needy, peers.First().Rarity!))
            .GroupBy(static line => line.Character) // whoever is missing has the chances of all rarities
            .Select(static same => same.First() with { DropChance = same.Sum(static line => line.DropChance) }).ToList();

        // The summed chance of rarities without a needy hero. If those make up 0.3 and the row has
        // a chance of 0.5, the fallback is listed with 0.15.
        float unneeded = chances.Where(chance => !needy.Exists(hero => hero.Rarity == chance.Key)).Sum(chance => chance.Value);
        var fallback = sources.Fallback.CharacterTokenRewardFallback;
        if (unneeded > 0 && fallback.Item != null)
        {
            lines.Add(new()
            {
                ItemType = LootItemType.InventoryItem,
                InventoryDefinition = fallback.Item,
                DropChance = row.DropChance * unneeded,
                MinQuantity = row.MinQuantity * fallback.Quantity,
                MaxQuantity = row.MaxQuantity * fallback.Quantity,
            });
        }
        return lines;
    }

    /// <summary>
    /// An item found in several bundles becomes one line. Rarities that can't be rolled are left
    /// out.
    /// </summary>
    private IEnumerable<LootTableEntry> ListBundles(LootTableEntry row) =>
        from bundle in row.RarityItemTable?.Items ?? []
        where chances.ContainsKey(bundle.Rarity)
        from items in bundle.Items
        group (bundle.Rarity, items.Quantity) by items.Item into listed
        select new LootTableEntry
        {
            // Distinct counts a rarity once even if its bundle lists the item twice. An item in
            // bundles of chance 0.6 and 0.3, in a row of 0.5, gets 0.45. The quantities span the
            // smallest and largest entry, times the number of bundles that the row can give.
            ItemType = LootItemType.InventoryItem,
            InventoryDefinition = listed.Key,
            DropChance = row.DropChance * listed.Select(entry => entry.Rarity).Distinct().Sum(rarity => chances[rarity]),
            MinQuantity = listed.Min(entry => entry.Quantity) * row.MinQuantity,
            MaxQuantity = listed.Max(entry => entry.Quantity) * row.MaxQuantity,
        };

    /// <summary>The things of one rarity share its chance: evenly, unless some have more weight.</summary>
    private IEnumerable<LootTableEntry> Share<T>(LootTableEntry row, IEnumerable<T> things, Func<T, Rarity?> rarityOf,
        Func<T, LootTableEntry> line, Func<IReadOnlyCollection<T>, IEnumerable<(T Thing, float Weight)>>? weigh = null) =>
        from peers in things.GroupBy(rarityOf)
        where peers.Key != null && chances.ContainsKey(peers.Key)
        let weighed = (weigh?.Invoke([.. peers]) ?? peers.Select(static thing => (thing, 1f))).ToList()
        from peer in weighed
        select line(peer.Thing) with
        {
            // With a row chance of 0.5, a rarity chance of 0.4 and four things of equal weight,
            // each gets 0.05. With weights 10, 1 and 1 the first would get ten twelfths of the
            // 0.2.
            DropChance = row.DropChance * chances[peers.Key!] * peer.Weight / weighed.Sum(static other => other.Weight),
            MinQuantity = row.MinQuantity,
            MaxQuantity = row.MaxQuantity,
        };
}
