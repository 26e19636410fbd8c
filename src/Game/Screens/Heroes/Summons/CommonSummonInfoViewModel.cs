/*
 * Spreads one summon's model over the labels, images and nested views of its info panel.
 * OnModelChanged does all the drawing, and hands the type, the element and the charge rate to
 * child views that draw themselves from their own part of the model. The only input is the element
 * button, which calls back into the model.
 */
using Engine.Content;
using Engine.Injection;
using Engine.Ui;
using Engine.Values;
using Talvik.Common.Text;
using Talvik.Screens.Widgets;
using Talvik.Summons;
using Talvik.UI;

namespace Talvik.Screens.Heroes;

/// <summary>A summon on its podium, beside its visitor's pass.</summary>
public sealed class CommonSummonInfoViewModel : AbstractViewModel<CommonSummonInfoModel>
{
    [Authored(Required = true)] private Label _summonName = null!;
    [Authored(Required = true)] private SummonTypeViewModel _summonType = null!;

    /// <summary>Where the summon's figure stands.</summary>
    [Authored(Required = true)] private FigurePodium _summonPosition = null!;
    [Authored(Required = true)] private Label _powerLevel = null!;
    [Authored(Required = true)] private Label _level = null!;

    /// <summary>Names the rarity, on a chip that takes its colour.</summary>
    [Authored(Required = true)] private Label _tier = null!;
    [Authored(Required = true)] private Image _tierBackground = null!;

    /// <summary>Takes the colour of the summon's clique.</summary>
    [Authored(Required = true)] private Image _levelBackground = null!;
    [Authored(Required = true)] private ElementIconViewModel _damageType = null!;
    [Authored(Required = true)] private Image _abilityIcon = null!;
    [Authored(Required = true)] private Label _abilityName = null!;
    [Authored(Required = true)] private Label _abilityDescription = null!;
    [Authored(Required = true)] private ChargeRateViewModel _chargeType = null!;
    [Authored(Required = true)] private Button _elementButton = null!;

    /// <summary>
    /// Used for the level's background when the summon's damage type has no colour of its own.
    /// </summary>
    [Inject("noElement")] private readonly Colour _noElementColour;

    /// <summary>
    /// Passes the button's rectangle along, so that the receiver knows where on the screen the
    /// click came from. Without a callback in the model a click does nothing.
    /// </summary>
    protected override void OnStarted() => OnClick(_elementButton, model => () => model.OnElementClicked?.Invoke(_elementButton.Rect));

    protected override void OnModelChanged()
    {
        // Everything below reads the model without a null check and relies on this return.
        if (!ShowOrHide()) return;
        _summonName.Text = Model.SummonName;
        _summonType.Model = Model.SummonType;
        _summonPosition.Show(Model.SummonPrefab);
        _powerLevel.Text = NumberTexts.Of(Model.PowerLevel);
        // Levels count from zero in the model and from one on the screen: level 0 reads 1.
        _level.Text = NumberTexts.Of(Model.Level + 1);
        (_tier.Text, _tierBackground.Colour) = (Model.RarityName, Model.RarityColour);
        _levelBackground.Colour = Model.DamageType.Colour ?? _noElementColour;
        _damageType.Model = Model.DamageType;
        _abilityIcon.Sprite = Model.AbilityIcon;
        _abilityName.Text = Model.AbilityName;
        _abilityDescription.Text = Model.AbilityDescription;
        // The enum value itself is the child's model. ChargeRateViewModel picks the word and
        // colour for it and lights the pips whose index is not above its number.
        _chargeType.Model = Model.ChargeRate;
    }
}
