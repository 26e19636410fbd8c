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
internal sealed class LootSources(Container services)
{
    /// <summary>How much likelier tokens are for a hero whom the player cares about than for another.</summary>
    private const float WeightOfWanted = 4;

    public static LootSources Current => new(InjectionUtils.GetContainer());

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

    /// <summary>Random tokens go rather to whom the player takes along, or has half found: a chest is opened for them.</summary>
    public float WeightOf(CharacterConfig hero) =>
        services.Resolve<SquadService>().CurrentSquadCharacters.Contains(hero) || IsHalfFound(hero) ? WeightOfWanted : 1;

    /// <param name="element">None for all heroes.</param>
    public IEnumerable<CharacterConfig> HeroesOf(ElementalType? element) =>
        Heroes.Keys.Where(hero => element == null || hero.StatsConfig?.Type == element);

    private bool IsHalfFound(CharacterConfig hero) =>
        !Heroes[hero].Unlocked && Heroes[hero].Tokens * 2 >= hero.StatsConfig?.RankConfig?.GetRank(0)?.TokenCost;
}
