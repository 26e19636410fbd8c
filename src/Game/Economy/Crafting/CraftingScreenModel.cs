using Talvik.Inventory;

namespace Talvik.Crafting;

/// <summary>The crafting bench.</summary>
public sealed class CraftingScreenModel
{
    public CraftingRecipeModel? SelectedRecipe;
    public List<CraftingRecipeModel> Recipes = [];
    public Action? DismissClicked;
}

/// <summary>One job of the bench.</summary>
public sealed class CraftingRecipeModel
{
    public List<ItemQuantityModel> Rewards = [];
    public List<ItemCostModel> Cost = [];
    public bool Locked;

    /// <summary>The player level that it needs, counted from 0.</summary>
    public int UnlockLevel;
    public Action? CraftItem;
    public Action? SelectRecipe;
}
