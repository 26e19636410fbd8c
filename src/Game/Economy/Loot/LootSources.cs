using Engine.Injection;
using Talvik.Abilities;
using Talvik.Common.Services;
using Talvik.Inventory;
using Talvik.Potions;
using Talvik.Roster;
using Talvik.Squad;
using Talvik.Summons;

namespace Talvik.Loot;

/// <summary>What there is to win at this moment. Loot tables are assets, so they look the services up when they are asked.</summary>
/// <param name="callForMissing">How many times likelier than usual tokens are for whoever is missing.</param>
/// <param name="isMissingDue">Random tokens are for whoever is missing, as long as anybody is.</param>
/// <param name="carried">What is on its way to the player already.</param>
internal sealed class LootSources(Container services, float callForMissing, bool isMissingDue, IReadOnlyList<ItemQuantity> carried)
{
    /// <summary>How much likelier tokens are for a hero whom the player cares about than for another.</summary>
    private const float WeightOfWanted = 10;

    /// <summary>The same for whoever of the squad lacks the fewest for their next rank: one full bar is worth more than three begun.</summary>
    private const float WeightOfClosest = 5 * WeightOfWanted;

    /// <summary>Who of all the missing is closest to coming home. None when everybody is there.</summary>
    public CharacterConfig? NextMissing => FindNextMissing(Heroes.Keys);

    public LootTableDefinition.RewardFallback Fallback => services.Resolve<LootTableDefinition.RewardFallback>();

    public IReadOnlyDictionary<CharacterConfig, CharacterState> Heroes => services.Resolve<CharacterService>().AllStates;

    public IEnumerable<InventoryItemDefinition> Ingredients =>
        services.Resolve<InventoryItemDatabase>().GetAllContents().Where(item => item.Type == InventoryItemType.PotionIngredient);

    public IEnumerable<SummonAbility> LockedSummons =>
        services.Resolve<SummonService>().AllSummonStates.Where(summon => !summon.Value.Unlocked).Select(summon => summon.Key);

    public IEnumerable<PotionRecipe> LockedRecipes
    {
        get
        {
            var lab = services.Resolve<PotionCraftingService>();
            return services.Resolve<PotionRecipeDatabase>().GetAllContents().Where(recipe => !lab.IsRecipeUnlocked(recipe));
        }
    }

    /// <summary>
    /// Random tokens go rather to whom the player takes along, or waits for. The missing come home one after another, whoever is closest
    /// first, however rare they are: nobody is glad of a few tokens each of many strangers. Whoever can rank up already waits until all others
    /// can, and whoever had the last tokens waits for one turn: four prizes for the same hero feel like one.
    /// </summary>
    /// <param name="heroes">All who can use some.</param>
    public IEnumerable<(CharacterConfig Hero, float Weight)> Weigh(List<CharacterConfig> heroes, Rarity rarity)
    {
        var peers = heroes.FindAll(hero => hero.Rarity == rarity);
        var welcome = peers.FindAll(hero => Heroes[hero].Unlocked);
        var next = welcome.Count < peers.Count ? FindNextMissing(heroes) : null;
        if (isMissingDue && next != null) return [(next, 1)];
        if (next != null) welcome.Add(next);
        var squad = services.Resolve<SquadService>().CurrentSquadCharacters;
        var last = LastHelped;
        if (welcome.Count > 1 && last != next) welcome.RemoveAll(hero => hero == last);
        if (!welcome.TrueForAll(CanRankUp)) welcome.RemoveAll(CanRankUp);
        var closest = welcome.Where(squad.Contains).MinBy(MissingForRank);
        return welcome.Select(hero => (hero, hero == next ? WeightOfWanted * callForMissing
            : hero == closest ? WeightOfClosest : squad.Contains(hero) ? WeightOfWanted : 1));
    }

    /// <summary>More tokens would only fill a full bar again.</summary>
    public bool CanRankUp(CharacterConfig hero) => Heroes[hero].Unlocked && MissingForRank(hero) <= 0;

    /// <summary>Who can still use tokens.</summary>
    /// <param name="element">None for all heroes.</param>
    public List<CharacterConfig> FindNeedy(ElementalType? element) =>
        [.. Heroes.Keys.Where(hero => (element == null || hero.StatsConfig?.Type == element) && MissingTokens(hero) > 0)];

    /// <summary>The tokens that a hero still needs for all ranks.</summary>
    public int MissingTokens(CharacterConfig hero)
    {
        var state = Heroes[hero];
        int needed = 0;
        for (int rank = state.Unlocked ? state.Rank + 1 : 0; hero.StatsConfig?.RankConfig?.GetRank(rank) is { } next; rank++)
            needed += next.TokenCost;
        return needed - TokensOf(hero);
    }

    public static LootSources Now(float callForMissing, bool isMissingDue, IReadOnlyList<ItemQuantity>? carried = null) =>
        new(InjectionUtils.GetContainer(), callForMissing, isMissingDue, carried ?? []);

    private CharacterConfig? LastHelped => carried.LastOrDefault(static loot => loot.Item.Character != null).Item?.Character
        ?? services.Resolve<CharacterService>().LastHelped;

    private int TokensOf(CharacterConfig hero) =>
        Heroes[hero].Tokens + carried.Where(loot => loot.Item == new Item(hero)).Sum(static loot => loot.Quantity);

    /// <summary>None at the last rank.</summary>
    private int? MissingForRank(CharacterConfig hero) =>
        hero.StatsConfig?.RankConfig?.GetRank(Heroes[hero].Rank + 1)?.TokenCost - TokensOf(hero);

    private CharacterConfig? FindNextMissing(IEnumerable<CharacterConfig> heroes) => heroes.Where(hero => !Heroes[hero].Unlocked)
        .OrderByDescending(ShareFound).ThenBy(static hero => hero.LastSeenIn?.Order).FirstOrDefault();

    private float? ShareFound(CharacterConfig hero) => Heroes[hero].Tokens / (float?)hero.StatsConfig?.RankConfig?.GetRank(0)?.TokenCost;
}
