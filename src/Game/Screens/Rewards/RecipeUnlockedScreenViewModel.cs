/*
 * Presents one unlocked recipe: the potion with its rarity and type, its ingredients, and the
 * ability it has. The base class receives the recipe stream from Models, and Show copies a model
 * into the widgets. Nothing here closes the page on a timer.
 */
using Engine.Content;
using Engine.Ui;
using R3;
using Talvik.Rewards;
using Talvik.Screens.Widgets;

namespace Talvik.Screens.Rewards;

/// <summary>A new recipe, as a page of a lab book.</summary>
public sealed class RecipeUnlockedScreenViewModel : RewardScreenViewModel<RecipeUnlockedScreenModel>
{
    [Authored(Required = true)] private Label _potionName = null!;
    [Authored(Required = true)] private Image _potionIcon = null!;

    /// <summary>Lies behind the bottle and takes the rarity's colour.</summary>
    [Authored(Required = true)] private Image _background = null!;
    [Authored(Required = true)] private Label _rarity = null!;

    /// <summary>Lies behind the rarity's name and takes its colour.</summary>
    [Authored(Required = true)] private Image _rarityBackground = null!;
    [Authored(Required = true)] private Label _potionType = null!;
    [Authored(Required = true)] private ItemQuantityPoolViewModel _ingredients = null!;
    [Authored(Required = true)] private Label _abilityName = null!;
    [Authored(Required = true)] private Label _abilityDescription = null!;

    protected override Observable<RecipeUnlockedScreenModel?> Models(RewardService rewards) => rewards.ObserveRecipeUnlockModel();

    /// <summary>
    /// Each widget is written on every call without conditions, so nothing of a previous recipe
    /// remains on the page.
    /// </summary>
    protected override void Show(RecipeUnlockedScreenModel model)
    {
        (_potionName.Text, _potionIcon.Sprite) = (model.PotionName, model.PotionIcon);
        // One colour from the model serves both grounds, which keeps the bottle and the rarity's
        // name in step.
        _background.Colour = _rarityBackground.Colour = model.BackgroundColour;
        (_rarity.Text, _potionType.Text) = (model.RarityName, model.PotionType);
        // The ingredient list is handed on whole; the nested view model does the drawing.
        _ingredients.Model = model.Ingredients;
        (_abilityName.Text, _abilityDescription.Text) = (model.AbilityName, model.AbilityDescription);
    }
}
