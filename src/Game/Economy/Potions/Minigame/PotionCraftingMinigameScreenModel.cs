using Engine.Ui;
using Engine.Values;

namespace Talvik.Potions;

/// <summary>The cauldron, and what is still to go in.</summary>
public sealed class PotionCraftingMinigameScreenModel
{
    public string PotionName = "";
    public Colour PotionColour;
    public bool BurnerLit;
    public List<PotionCraftingMinigameIngredientModel> Ingredients = [];

    /// <summary>What has just been tipped in, and how many of it.</summary>
    public Sprite? IngredientAdded;
    public int NumIngredientsAdded;
    public Action? OnBurnerClicked;
    public Action? OnCompleted;
    public Action? OnDismissClicked;
}

public sealed class PotionCraftingMinigameIngredientModel
{
    public Sprite? Icon;
    public string Name = "";
    public bool Used;
    public Action? OnClicked;
}
