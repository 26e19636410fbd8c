/*
 * Draws one potion ingredient as a button with icon and name, and covers and locks it once it is
 * used. The click is bound once at start and takes its action from the model, while each change of
 * the model redraws the rest.
 */
using Engine.Content;
using Engine.Objects;
using Engine.Ui;
using Talvik.Potions;
using Talvik.UI;

namespace Talvik.Screens.Economy;

/// <summary>An ingredient on the shelf beside the cauldron.</summary>
public sealed class PotionCraftingMinigameIngredientViewModel : AbstractViewModel<PotionCraftingMinigameIngredientModel>
{
    [Authored(Required = true)] private Image _icon = null!;
    [Authored(Required = true)] private Label _name = null!;

    /// <summary>Covers it once it is in the cauldron.</summary>
    [Authored(Required = true)] private SceneObject _usedOverlay = null!;

    /// <summary>Its flat shape on that cover.</summary>
    [Authored(Required = true)] private Image _usedIcon = null!;
    [Authored(Required = true)] private Button _button = null!;

    public Button Button => _button;

    protected override void OnStarted() => OnClick(_button, model => model.OnClicked);

    protected override void OnModelChanged()
    {
        // Without a model the view keeps its last look, button state included.
        if (Model is not { } ingredient) return;

        _icon.Sprite = _usedIcon.Sprite = ingredient.Icon;
        _name.Text = ingredient.Name;
        // Cover and button are set both ways, so a view that showed a used ingredient can be
        // clicked again when it gets an unused one.
        _usedOverlay.Active = ingredient.Used;
        _button.Interactable = !ingredient.Used;
    }
}

public sealed class PotionCraftingMinigameIngredientPoolViewModel : ViewModelPool<PotionCraftingMinigameIngredientModel>;
