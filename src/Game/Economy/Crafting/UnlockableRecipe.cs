namespace Talvik.Crafting;

/// <summary>A recipe of the crafting bench, with the player level that it needs.</summary>
public struct UnlockableRecipe
{
    public RecipeDefinition Recipe;

    /// <summary>The player level that opens the recipe, counted from 0.</summary>
    public int RequiredPlayerLevel;
}
