using Engine.Ui;
using Engine.Values;
using Talvik.UI;

namespace Talvik.Potions;

/// <summary>A known recipe on the lab's shelf.</summary>
public sealed class PotionRecipeButtonModel(PotionRecipe recipe, int quantity, bool selected, bool showRecipe, bool craftable)
{
    public string Name = recipe.Result.ItemName;
    public Sprite? Icon = showRecipe ? recipe.Icon : recipe.Result.Icon;
    public Colour Colour = showRecipe ? new Colour(0.5f, 0.5f, 0.5f) : recipe.Result.TypeColour;
    public Colour TypeColour = recipe.Result.TypeColour;

    /// <summary>How many of its potion the player holds.</summary>
    public int Quantity = quantity;
    public bool Selected = selected;
    public Sprite? TypeIcon = recipe.Result.PotionType?.Icon;
    public string TypeName = recipe.Result.PotionType?.Name ?? "";

    /// <summary>Is shown as a recipe rather than as its potion.</summary>
    public bool ShowingRecipe = showRecipe;

    /// <summary>Visible while it can be brewed.</summary>
    public CtaModel Cta = new(craftable);
    public OnPotionRecipeButtonClicked? OnClicked;
}

public delegate void OnPotionRecipeButtonClicked();
