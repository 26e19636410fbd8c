namespace Talvik.Potions;

// STAND-IN: the lab, of which rewards need the known recipes
public sealed class PotionCraftingService
{
    private readonly HashSet<PotionRecipe> _unlocked = [];

    public bool IsRecipeUnlocked(PotionRecipe recipe) => _unlocked.Contains(recipe);

    public bool UnlockPotionRecipe(PotionRecipe recipe, bool updateSave) => _unlocked.Add(recipe);
}
