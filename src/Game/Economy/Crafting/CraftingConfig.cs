namespace Talvik.Crafting;

/// <summary>What the crafting bench offers.</summary>
public struct CraftingConfig
{
    public int PlayerLevelRequiredToUnlock;

    /// <summary>In the order of the screen.</summary>
    public UnlockableRecipe[]? Recipes;
}
