namespace Talvik.Potions;

/// <summary>The potion lab: its burners, the known recipes and the page of the chosen one.</summary>
public sealed class PotionCraftingScreenModel
{
    public List<PotionCraftingSlotModel> CraftingSlots = [];
    public List<PotionRecipeButtonModel> RecipeButtons = [];

    /// <summary>Some recipes are still to be found.</summary>
    public bool LacksRecipes;
    public PotionInfo? SelectedPotion;
    public OnBrewClicked? OnBrewClicked;
    public OnBrewClicked? OnUnselectPotionClicked;
    public OnBrewClicked? OnPotionInfoClicked;
    public OnBackClicked? OnBackClicked;
}

public delegate void OnBrewClicked();

public delegate void OnBackClicked();
