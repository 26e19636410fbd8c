/*
 * Unlocks potion recipes, grants their ingredients and starts the crafting minigame. The dropdown
 * and the buttons share one captured recipe, so each press uses the latest pick.
 */
using Engine.Injection;
using Talvik.Inventory;
using Talvik.Potions;

namespace Talvik.DebugTools.Pages;

public sealed class DebugPotions() : DebugPage("Potions")
{
    [Inject] private PotionCraftingService _potionCraftingService = null!;
    [Inject] private PotionRecipeDatabase _potionRecipeDatabase = null!;
    [Inject] private InventoryService _inventoryService = null!;

    /// <summary>
    /// Asks the crafting service for the cost, so what is added is what that service lists for the
    /// recipe.
    /// </summary>
    public void AddRequiredIngredients(PotionRecipe recipe) =>
        _inventoryService.AddItems(_potionCraftingService.GetPotionCost(recipe), updateSave: true);

    protected override void AddRows()
    {
        var recipes = _potionRecipeDatabase.GetAllContents();
        // The first recipe is the starting choice, so without recipes no rows are added.
        if (recipes.Count == 0) return;
        var chosen = recipes[0];
        AddDropdown("Recipe: ", recipes, recipe => recipe.Name, recipe => chosen = recipe);
        AddButton("Unlock Recipe", () => _potionCraftingService.UnlockPotionRecipe(chosen, updateSave: true));
        AddButton("Add required ingredients", () => AddRequiredIngredients(chosen));
        AddButton("Play Crafting Minigame", () => _potionCraftingService.ShowCraftingMinigame(chosen));
        AddButton("Unlock All Recipes", () => _potionCraftingService.UnlockPotionRecipes(recipes, updateSave: true));
    }
}
