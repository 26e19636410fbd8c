/*
 * Turns the rows of a loot table into concrete rewards for one rolled rarity. Drop rolls each row
 * by itself and hands those that hit to a handler for their type, which appends to one shared
 * list. Things that can be owned once come from pools that shrink as they are dropped, so later
 * rows can't give them again. Where a pool runs dry, the configured fallback is given. An instance
 * serves a single draw, because the list and the pools keep their state.
 */
using Engine.Content;
using Engine.Diagnostics;
using Engine.Loop;
using Talvik.Common.Collections;
using Talvik.Inventory;
using Talvik.Roster;
using LootTableEntry = Talvik.Loot.LootTableDefinition.LootTableEntry;

namespace Talvik.Loot;

/// <summary>One draw from a loot table, after its rarity has been rolled.</summary>
internal sealed class LootDraw(string tableName, Rarity rarity, IReadOnlyList<ItemQuantity> currentLoot, LootSources sources)
{
    private readonly List<ItemQuantity> _dropped = [];

    /// <summary>Summons that the player neither owns nor has in this reward.</summary>
    private List<Item> Summons => field ??= NotInLoot(sources.LockedSummons.Select(summon => new Item(summon)));

    /// <summary>
    /// Built on first use and then kept for the whole draw, because DropUnique takes out what it
    /// gives.
    /// </summary>
    private List<Item> Recipes => field ??= NotInLoot(sources.LockedRecipes.Select(recipe => new Item(recipe)));

    public List<ItemQuantity> Drop(IEnumerable<LootTableEntry> rows)
    {
        foreach (var row in rows)
        {
            // Rows don't compete: one draw can give several of them, or none.
            if (GameRandom.Between(0, 1) > row.DropChance) continue;
            // Both ends can be drawn: 2 to 5 gives 2 plus 0 to 3. A maximum below the minimum
            // gives exactly the minimum.
            Drop(row, row.MinQuantity + GameRandom.Below(Math.Max(0, row.MaxQuantity - row.MinQuantity) + 1));
        }
        return _dropped;
    }

    private void Drop(in LootTableEntry row, int quantity)
    {
        switch (row.ItemType)
        {
            case LootItemType.PlayerXp:
                _dropped.Add(new(Item.PlayerXp(), quantity));
                break;
            case LootItemType.InventoryItem:
                if (IsSet(row.InventoryDefinition, "item definition")) _dropped.Add(new(row.InventoryDefinition, quantity));
                break;
            case LootItemType.InventoryItemTable:
                if (!IsSet(row.RarityItemTable, "rarity item table")) break;
                // The quantity counts whole bundles: 3 adds every item of the rolled rarity's
                // bundle three times.
                for (int i = 0; i < quantity; i++) _dropped.AddRange(row.RarityItemTable.GetItems(rarity));
                break;
            case LootItemType.RandomPotionIngredient:
                // One ingredient is picked for the whole quantity, not a new one for each piece.
                if (Pick([.. sources.Ingredients.Where(item => item.Rarity == rarity)]) is { } ingredient)
                    _dropped.Add(new(ingredient, quantity));
                else DropFallback(sources.Fallback.PotionIngredientRewardFallback, quantity);
                break;
            case LootItemType.CharacterToken:
                if (IsSet(row.Character, "character")) _dropped.Add(new(row.Character, quantity));
                break;
            case LootItemType.RandomCharacterToken:
                DropTokens(row.ElementalType, quantity);
                break;
            case LootItemType.Summon:
                if (IsSet(row.Summon, "summon")) DropUnique(Summons, new Item(row.Summon), quantity, sources.Fallback.SummonRewardFallback);
                break;
            case LootItemType.RandomSummon:
                DropUnique(Summons, null, quantity, sources.Fallback.SummonRewardFallback);
                break;
            case LootItemType.PotionRecipe:
                if (!IsSet(row.PotionRecipe, "potion recipe")) break;
                DropUnique(Recipes, new Item(row.PotionRecipe), quantity, sources.Fallback.PotionRecipeRewardFallback);
                break;
            case LootItemType.RandomPotionRecipe:
                DropUnique(Recipes, null, quantity, sources.Fallback.PotionRecipeRewardFallback);
                break;
            default:
                Log.Error($"Unhandled item type {row.ItemType}");
                break;
        }
    }

    /// <summary>Drops things that can be owned only once, and the fallback for each that is gone.</summary>
    /// <param name="wanted">None for any of the rolled rarity.</param>
    private void DropUnique(List<Item> available, Item? wanted, int quantity, InventoryItemQuantity fallback)
    {
        // Each piece is settled by itself: a quantity of 3 with two summons of the rarity left
        // gives both and one fallback.
        for (int i = 0; i < quantity; i++)
        {
            var item = wanted ?? Pick(available.FindAll(IsOfRarity));
            // Remove is both the test and the reservation. A wanted thing that is owned, in the
            // reward already or dropped earlier in this draw is not in the list, so it turns into
            // the fallback. This relies on two Items made from the same thing being equal.
            if (item != null && available.Remove(item)) _dropped.Add(new(item, 1));
            else DropFallback(fallback, 1);
        }
    }

    /// <summary>Gives a random hero as many as they can use, then the next.</summary>
    private void DropTokens(ElementalType? element, int quantity)
    {
        var needy = sources.FindNeedy(element);
        // Ends because each round removes a hero and hands out at least one token: FindNeedy
        // returns only heroes who miss some. With 10 tokens and a first hero who misses 4, the
        // next round has 6 left.
        while (quantity > 0 && needy.Exists(hero => hero.Rarity == rarity))
        {
            var welcome = new WeightedRandom<CharacterConfig>();
            // Weighed anew each round, since the weights depend on who is still in the list. The
            // hero can be of another rarity than the rolled one, if they are the next missing.
            foreach (var (candidate, weight) in sources.Weigh(needy, rarity)) welcome.AddValue(candidate, weight);
            var hero = welcome.GetRandomValue();
            int given = Math.Min(quantity, sources.MissingTokens(hero));
            _dropped.Add(new(hero, given));
            needy.Remove(hero);
            quantity -= given;
        }
        // Whatever no hero of the rarity could take is replaced token by token.
        if (quantity > 0) DropFallback(sources.Fallback.CharacterTokenRewardFallback, quantity);
    }

    private void DropFallback(InventoryItemQuantity fallback, int times)
    {
        // A fallback of 5 given 3 times becomes one entry of 15. Without an item nothing is
        // dropped.
        if (fallback.Item != null) _dropped.Add(new(fallback.Item, fallback.Quantity * times));
    }

    private bool IsOfRarity(Item item) => (item.Summon?.SummonModule?.Rarity ?? item.PotionRecipe?.Result.Rarity) == rarity;

    /// <summary>
    /// Except also drops duplicates, so each thing is in a pool once.
    /// </summary>
    private List<Item> NotInLoot(IEnumerable<Item> items) => [.. items.Except(currentLoot.Select(loot => loot.Item))];

    /// <summary>
    /// An unset reference is logged with the table's name and the row gives nothing, not even a
    /// fallback.
    /// </summary>
    private bool IsSet([System.Diagnostics.CodeAnalysis.NotNullWhen(true)] Asset? reference, string what)
    {
        if (reference == null) Log.Error($"Missing {what} in {tableName}");
        return reference != null;
    }

    /// <summary>
    /// Null on an empty list, which callers take as the sign to give the fallback.
    /// </summary>
    private static T? Pick<T>(List<T> from) where T : class => from.Count == 0 ? null : from[GameRandom.Below(from.Count)];
}
