using Engine.Content;
using Engine.Injection;
using Engine.Objects;
using Engine.Ui;
using Engine.Values;
using Talvik.Abilities;
using Talvik.Common.Text;
using Talvik.Roster;
using Talvik.Screens.Widgets;
using Talvik.UI;

namespace Talvik.Screens.Heroes;

/// <summary>What a summon's card in the album and its pennant in the gym share. A locked summon shows none of its facts.</summary>
public abstract class SummonCardViewModel<T> : AbstractViewModel<T>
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

    protected void Show(Sprite? icon, string name, ElementIconModel element, int power, ChargeRate rate, bool locked)
    {
        (_icon.Sprite, _icon.Colour) = (icon, locked ? Colour.Black : Colour.White);
        _icon.Object.Active = !locked || _shape == null;
        _shape?.Sprite = locked ? icon : null;
        _iconBackground.Colour = (locked ? null : element.Colour) ?? _noElementColour;
        _summonName.Text = name;
        _damageType.Model = element;
        _powerLevel.Text = NumberTexts.Of(power);
        _damageType.Object.Active = _powerLevelLayout.Active = _button.Enabled = !locked;
        var lit = _chargeRateGradient.At((float)rate / (int)ChargeRate.Slow);
        ChargeRateViewModel.Light(_chargeRatePips, rate, lit, _chargeRateUnusedColour);
    }
}
