namespace Talvik.Crafting;

/// <summary>What the crafting bench offers.</summary>
public struct CraftingConfig
{
    public int PlayerLevelRequiredToUnlock;

    /// <summary>The recipes, in the order in which the screen lists them.</summary>
    public UnlockableRecipe[]? Recipes;
}
