/*
 * Shows a card for one potion, driven by the models that PotionCraftingService streams. OnStarted
 * wires the dismiss button and subscribes; each model that arrives is put into Model, and
 * OnModelChanged then copies it into the labels, images and ingredient pool. The sound of a new
 * potion is played in that same step, so refilling the card can be heard as well as seen.
 */
using Engine.Content;
using Engine.Injection;
using Engine.Objects;
using Engine.Ui;
using R3;
using Talvik.Audio;
using Talvik.Potions;
using Talvik.Screens.Widgets;
using Talvik.UI;

namespace Talvik.Screens.Economy;

/// <summary>A potion's card: the bottle, and a label that says what it does and contains.</summary>
public sealed class PotionCraftedScreenViewModel : AbstractViewModel<PotionCraftedScreenModel>
{
    [Authored(Required = true)] private Label _potionName = null!;
    [Authored(Required = true)] private Image _potionIcon = null!;

    /// <summary>Takes the colour of the potion's rarity.</summary>
    [Authored(Required = true)] private Image _background = null!;
    [Authored(Required = true)] private Label _rarity = null!;

    /// <summary>The chip behind the rarity's name, which takes its colour too.</summary>
    [Authored(Required = true)] private Image _rarityChip = null!;
    [Authored(Required = true)] private Image _potionTypeIcon = null!;
    [Authored(Required = true)] private Label _potionType = null!;
    [Authored(Required = true)] private ItemQuantityPoolViewModel _ingredients = null!;
    [Authored(Required = true)] private Label _abilityName = null!;
    [Authored(Required = true)] private Label _abilityDescription = null!;

    /// <summary>Shown only for a potion that has just been brewed.</summary>
    [Authored(Required = true)] private SceneObject _newTitle = null!;
    [Authored(Required = true)] private Button _dismissButton = null!;

    [Inject] private readonly PotionCraftingService _potionCraftingService = null!;
    [Inject] private readonly AudioService _audioService = null!;

    protected override void OnStarted()
    {
        OnClick(_dismissButton, model => model.DismissClicked);
        Keep(_potionCraftingService.ObservePotionCraftedModel().Subscribe(model => Model = model));
    }

    protected override void OnModelChanged()
    {
        // The lines below read Model without a null check, so they must stay behind this test.
        if (!ShowOrHide()) return;

        (_potionName.Text, _potionIcon.Sprite) = (Model.PotionName, Model.PotionIcon);
        _rarity.Text = Model.RarityName;
        _background.Colour = _rarityChip.Colour = Model.BackgroundColour;
        (_potionType.Text, _potionTypeIcon.Sprite) = (Model.PotionType, Model.PotionTypeIcon);
        (_abilityName.Text, _abilityDescription.Text) = (Model.AbilityName, Model.AbilityDescription);
        // A potion without ingredients switches the whole pool object off, while the pool still
        // receives its empty list and keeps nothing of the potion before.
        _ingredients.Object.Active = Model.Ingredients.Count > 0;
        _ingredients.Model = Model.Ingredients;
        _newTitle.Active = Model.NewPotion;
        // A potion that is not marked new fills the card silently.
        if (Model.NewPotion) _audioService.PlaySFX(Model.RevealSound);
    }
}
