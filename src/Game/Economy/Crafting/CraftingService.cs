/*
 * Combines the visibility flag, the config, the player's level, the selected index and the
 * inventory into the bench's screen model, and trades a recipe's cost for its rewards. The
 * delegates in a model write to the two private values or to the inventory, and such a change
 * makes the stream build a fresh model. A model is therefore a snapshot that needs no updating.
 */
using Engine.Streams;
using R3;
using Talvik.Config;
using Talvik.Inventory;
using Talvik.Player;

namespace Talvik.Crafting;

/// <summary>The bench at which items are turned into other items.</summary>
public sealed class CraftingService(InventoryService inventoryService, IPlayerService playerService, IConfigService configService)
{
    private readonly CurrentValue<bool> _screenVisible = new(false);
    private readonly CurrentValue<int> _recipeIndex = new(0);

    public void ShowCrafting()
    {
        // Reset while the screen is still hidden, so that the first model shown has the first
        // recipe selected and not the one from the last visit.
        _recipeIndex.Value = 0;
        _screenVisible.Value = true;
    }

    public Observable<CraftingScreenModel?> ObserveCraftingScreenModel() => _screenVisible.CombineLatest(
        configService.ObserveConfig<CraftingConfig>(), playerService.ObservePlayerLevel(), _recipeIndex,
        inventoryService.ObserveItemChange(),
        (visible, config, level, index, _) => visible ? ScreenModel(config.Recipes ?? [], level, index) : null);

    /// <summary>False, and nothing changes, if any of the cost is missing. The player's level is the screen's business.</summary>
    public bool CraftItem(RecipeDefinition recipe)
    {
        // Only the grant below asks for a save, so cost and rewards are saved together. A save
        // here could record the loss without the gain.
        if (!inventoryService.RemoveItems(recipe.Cost ?? [], updateSave: false)) return false;

        inventoryService.AddItems(recipe.Rewards ?? [], updateSave: true);
        return true;
    }

    private CraftingScreenModel ScreenModel(UnlockableRecipe[] recipes, int playerLevel, int selectedIndex)
    {
        // The required level itself is enough: a recipe that needs 3 is locked at 2 and open at 3.
        var jobs = recipes.Select((job, index) => new CraftingRecipeModel
        {
            UnlockLevel = job.RequiredPlayerLevel,
            Locked = playerLevel < job.RequiredPlayerLevel,
            Rewards = [.. (job.Recipe.Rewards ?? []).Select(reward => new ItemQuantityModel(reward))],
            Cost = [.. (job.Recipe.Cost ?? []).Select(cost => new ItemCostModel(cost, inventoryService.GetItemQuantity(cost.Item!)))],
            CraftItem = () => CraftItem(job.Recipe),
            SelectRecipe = () => _recipeIndex.Value = index,
        }).ToList();
        // An index outside the list, such as 0 when no recipes are configured, selects null
        // instead of throwing.
        return new CraftingScreenModel
        {
            Recipes = jobs,
            SelectedRecipe = jobs.ElementAtOrDefault(selectedIndex),
            DismissClicked = () => _screenVisible.Value = false,
        };
    }
}
