/*
 * Keeps a signed count for each name, so that different views of the same winnings can be
 * compared. Owned, Shown and Of build such counts from a game, a reward summary and a list of
 * loot, and have to give the same thing the same name. Minus makes the differences on which
 * Includes and Matches rest.
 */
using Talvik.Abilities;
using Talvik.Host;
using Talvik.Inventory;
using Talvik.Player;
using Talvik.Potions;
using Talvik.Rewards;
using Talvik.Roster;
using Talvik.Summons;

namespace Runs;

/// <summary>Everything that can be won, counted by name: what a player owns, what a summary shows, or what a bag holds.</summary>
internal sealed class Belongings
{
    private const string Experience = "Experience";

    private readonly SortedDictionary<string, int> _counts = [];

    /// <summary>Tokens and experience count with what has been spent of them on finding a hero and on the player's levels.</summary>
    public static Belongings Owned(WindowlessGame game)
    {
        var owned = new Belongings();
        foreach (var (item, count) in game.Service<InventoryService>().Items()) owned.Add(item.ItemName, count);
        var roster = game.Service<CharacterService>();
        foreach (var hero in roster.AllCharacters)
        {
            var state = roster.State(hero);
            // Adds back what unlocking the hero costs. At a cost of 20, a hero with 30 tokens
            // keeps 10 once unlocked, and 10 + 20 still makes 30.
            owned.Add(hero.Name, state.Tokens + (state.Unlocked ? hero.StatsConfig!.RankConfig!.GetRank(0)!.TokenCost : 0));
        }
        foreach (var (summon, state) in game.Service<SummonService>().AllSummonStates) owned.Add(NameOf(summon), state.Unlocked ? 1 : 0);
        foreach (var recipe in game.Assets.All<PotionRecipe>().Where(game.Service<PotionCraftingService>().IsRecipeUnlocked))
            owned.Add(NameOf(recipe), 1);
        var player = game.Service<IPlayerService>();
        // The first entry is skipped: at PlayerLevel 0 nothing is added, at 2 the second and third
        // entries are.
        var passed = game.Assets.All<PlayerLevelConfig>().Single().Levels.Skip(1).Take(player.PlayerLevel);
        owned.Add(Experience, player.PlayerXp + passed.Sum(static level => level.XPRequired));
        return owned;
    }

    public static Belongings Shown(WindowlessGame game, RewardSummaryModel? summary)
    {
        var shown = new Belongings();
        var items = game.Assets.All<InventoryItemDefinition>();
        // Tiles carry display names, so those of items are turned back into ItemName; other names
        // stay, and must equal what Owned uses.
        foreach (var tile in summary?.Rewards ?? [])
            shown.Add(items.FirstOrDefault(item => item.NameOf(1) == tile.Name)?.ItemName ?? tile.Name, // a single thing has another name
                tile.Layout == RewardItemModel.RewardLayout.Character ? tile.GainedTokens : Math.Max(1, tile.Quantity));
        if (summary?.XpReward is { } bar) shown.Add(Experience, bar.NewXp - bar.PreviousXp);
        return shown;
    }

    public static Belongings Of(IEnumerable<ItemQuantity> loot)
    {
        var all = new Belongings();
        // Whatever has no item, hero, summon or recipe is counted as experience.
        foreach (var (item, count) in loot)
            all.Add(item.InventoryItem?.ItemName ?? item.Character?.Name ?? (item.Summon is { } summon ? NameOf(summon)
                : item.PotionRecipe is { } recipe ? NameOf(recipe) : Experience), count);
        return all;
    }

    public void Add(string name, int count) => _counts[name] = _counts.GetValueOrDefault(name) + count;

    public Belongings Minus(Belongings other)
    {
        var rest = new Belongings();
        foreach (var (name, count) in _counts) rest.Add(name, count);
        foreach (var (name, count) in other._counts) rest.Add(name, -count);
        return rest;
    }

    /// <summary>
    /// A name missing on one side counts as 0 there, so a negative count here fails even if the
    /// other lacks the name.
    /// </summary>
    public bool Includes(Belongings other) => Minus(other)._counts.Values.All(static count => count >= 0);

    public bool Matches(Belongings other) => Includes(other) && other.Includes(this);

    /// <summary>
    /// Zeros are left out, as Matches treats them like missing names.
    /// </summary>
    public override string ToString() => string.Join(", ", _counts.Where(static entry => entry.Value != 0));

    private static string NameOf(SummonAbility summon) => summon.SummonModule!.SummonName;

    private static string NameOf(PotionRecipe recipe) => recipe.Name + " Recipe";
}
