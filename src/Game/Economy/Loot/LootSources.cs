using Engine.Injection;
using Talvik.Abilities;
using Talvik.Common.Services;
using Talvik.Inventory;
using Talvik.Potions;
using Talvik.Roster;
using Talvik.Summons;

namespace Talvik.Loot;

/// <summary>What there is to win at this moment. Loot tables are assets, so they look the services up when they are asked.</summary>
internal sealed class LootSources(Container services)
{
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

    /// <param name="element">None for all heroes.</param>
    public IEnumerable<CharacterConfig> HeroesOf(ElementalType? element) =>
        Heroes.Keys.Where(hero => element == null || hero.StatsConfig?.Type == element);
}
