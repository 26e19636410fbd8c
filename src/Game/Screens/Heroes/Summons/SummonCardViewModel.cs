using Engine.Content;
using Engine.Injection;
using Engine.Objects;
using Engine.Ui;
using Engine.Values;
using Talvik.Abilities;
using Talvik.Common.Text;
using Talvik.Screens.Widgets;
using Talvik.Summons;
using Talvik.UI;

namespace Talvik.Screens.Heroes;

/// <summary>What a summon's card in the album and its pennant in the gym share. A locked summon shows none of its facts.</summary>
public abstract class SummonCardViewModel<T> : AbstractViewModel<T> where T : SummonCardModel
{
    [Authored(Required = true)] private Image _icon = null!;

    /// <summary>Shows a locked summon as a flat shape, in place of the icon. Without it the icon turns black.</summary>
    [Authored] private Image? _shape;

    /// <summary>Takes the colour of the summon's clique.</summary>
    [Authored(Required = true)] private Image _iconBackground = null!;
    [Authored(Required = true)] private Label _summonName = null!;
    [Authored(Required = true)] private ElementIconViewModel _damageType = null!;
    [Authored(Required = true)] private Label _powerLevel = null!;

    /// <summary>Holds the power and the pips.</summary>
    [Authored(Required = true)] private SceneObject _powerLevelLayout = null!;

    /// <summary>One is lit for a fast summon, all for a slow one.</summary>
    [Authored] private Graphic[] _chargeRatePips = [];

    /// <summary>The colour of lit pips, from fast to slow.</summary>
    [Authored(Required = true)] private Gradient _chargeRateGradient = null!;
    [Authored] private Colour _chargeRateUnusedColour;
    [Authored(Required = true)] private Button _button = null!;
    [Authored(Required = true)] private Button _viewButton = null!;

    [Inject("noElement")] private readonly Colour _noElementColour;

    protected Button Button => _button;
    protected Button ViewButton => _viewButton;

    protected override void OnStarted()
    {
        OnClick(_button, static model => model.OnClicked);
        OnClick(_viewButton, static model => model.OnViewClicked);
    }

    protected void Show(T model, string name)
    {
        (_icon.Sprite, _icon.Colour) = (model.Icon, model.Locked ? Colour.Black : Colour.White);
        _icon.Object.Active = !model.Locked || _shape == null;
        _shape?.Sprite = model.Locked ? model.Icon : null;
        _iconBackground.Colour = (model.Locked ? null : model.DamageType.Colour) ?? _noElementColour;
        _summonName.Text = name;
        _damageType.Model = model.DamageType;
        _powerLevel.Text = NumberTexts.Of(model.PowerLevel);
        _damageType.Object.Active = _powerLevelLayout.Active = _button.Enabled = !model.Locked;
        var lit = _chargeRateGradient.At((float)model.ChargeRate / (int)ChargeRate.Slow);
        ChargeRateViewModel.Light(_chargeRatePips, model.ChargeRate, lit, _chargeRateUnusedColour);
    }
}
