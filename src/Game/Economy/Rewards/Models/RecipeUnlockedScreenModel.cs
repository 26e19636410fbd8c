/*
 * Flattens a recipe and the potion it brews into display fields at construction, using empty texts
 * and white where rarity, type or ability is absent.
 */
using Engine.Ui;
using Engine.Values;
using Talvik.Inventory;
using Talvik.Potions;

namespace Talvik.Rewards;

/// <summary>A potion recipe that has just been won.</summary>
public sealed class RecipeUnlockedScreenModel(PotionRecipe recipe) : RewardScreenModel
{
    public string PotionName = recipe.Name;
    /// <summary>
    /// The brewed potion's icon, not the recipe's own; a null Result would throw here.
    /// </summary>
    public Sprite? PotionIcon = recipe.Result.Icon;
    public Colour BackgroundColour = recipe.Result.Rarity?.Colour ?? Colour.White;
    public string RarityName = recipe.Result.Rarity?.Name ?? "";
    public string PotionType = recipe.Result.PotionType?.Name ?? "";
    public List<ItemQuantityModel> Ingredients = [.. recipe.Ingredients.Select(item => new ItemQuantityModel(item, 1))];
    public string AbilityName = recipe.Result.Ability?.BaseModule?.Name ?? "";
    public string AbilityDescription = recipe.Result.Ability?.Description ?? "";
}
