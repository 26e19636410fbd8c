/*
 * Shows one recipe button, which has two forms chosen by the model's ShowingRecipe flag.
 * OnModelChanged copies the model into the button, and the same pass hides the type and quantity
 * panels when a recipe is shown. The click goes to the handler on the model, so selection is
 * decided elsewhere and comes back as a new Selected value.
 */
using Engine.Content;
using Engine.Objects;
using Engine.Ui;
using Talvik.Potions;
using Talvik.Screens.Widgets;
using Talvik.UI;

namespace Talvik.Screens.Economy;

/// <summary>A known recipe on the lab's shelf.</summary>
public sealed class PotionRecipeButtonViewModel : AbstractViewModel<PotionRecipeButtonModel>
{
    [Authored(Required = true)] private Label _potionName = null!;
    [Authored(Required = true)] private Image _potionIcon = null!;
    [Authored(Required = true)] private Image _background = null!;

    /// <summary>Lies behind the bottle in the colour of the potion's type, also while the button shows a recipe.</summary>
    [Authored(Required = true)] private Image _typeGround = null!;
    [Authored(Required = true)] private SceneObject _selectedFrame = null!;
    [Authored(Required = true)] private Button _selectButton = null!;
    [Authored(Required = true)] private CtaViewModel _cta = null!;

    /// <summary>The potion's type. Hidden, like the quantity, while the button shows a recipe.</summary>
    [Authored] private SceneObject? _categoryPanel;
    [Authored] private Image? _potionCategoryImage;
    [Authored] private Label? _potionCategoryName;
    [Authored] private SceneObject? _quantityPanel;
    [Authored] private Label? _quantityLabel;

    public Button Button => _selectButton;

    /// <summary>
    /// The handler is read when the click runs, and a null one does nothing.
    /// </summary>
    protected override void OnStarted() => OnClick(_selectButton, model => () => model.OnClicked?.Invoke());

    protected override void OnModelChanged()
    {
        if (Model is not { } recipe) return;

        (_potionName.Text, _potionIcon.Sprite, _background.Colour) = (recipe.Name, recipe.Icon, recipe.Colour);
        _typeGround.Colour = recipe.TypeColour;
        _selectedFrame.Active = recipe.Selected;
        _cta.Model = recipe.Cta;
        // The type and quantity parts are optional, and the conditional assignments skip those
        // that are not set. Keep the "?." on them, or a button laid out without these parts will
        // throw.
        _categoryPanel?.Active = !recipe.ShowingRecipe;
        _potionCategoryImage?.Sprite = recipe.TypeIcon;
        _potionCategoryName?.Text = recipe.TypeName;
        _quantityPanel?.Active = !recipe.ShowingRecipe;
        _quantityLabel?.Text = $"Pockets: {recipe.Quantity}";
    }
}

public sealed class PotionRecipeButtonPoolViewModel : ViewModelPool<PotionRecipeButtonModel>;
