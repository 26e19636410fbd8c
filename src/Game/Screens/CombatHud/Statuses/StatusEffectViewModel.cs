using Engine.Content;
using Engine.Objects;
using Engine.Ui;
using Engine.Values;
using Talvik.StatusEffects;

namespace Talvik.Screens.CombatHud;

/// <summary>The icon of a status effect, which fills up as the effect runs out.</summary>
public sealed class StatusEffectViewModel : Behaviour
{
    [Authored(Required = true)] private Image _icon = null!;

    /// <summary>Behind the icon: tells whether the effect helps or harms.</summary>
    [Authored(Required = true)] private Image _baseIcon = null!;
    [Authored(Required = true)] private Image _cooldownFill = null!;
    [Authored] private Sprite? _positiveBaseSprite;
    [Authored] private Colour _positiveBaseColor = Colour.White;

    /// <summary>Turns the base sprite of helpful effects upside down.</summary>
    [Authored] private bool _positiveBaseSpriteInvert;
    [Authored] private Sprite? _negativeBaseSprite;
    [Authored] private Colour _negativeBaseColor = Colour.White;
    [Authored] private bool _negativeBaseSpriteInvert;

    private StatusEffectInstance? _instance;

    public void Setup(StatusEffectInstance instance)
    {
        _icon.Sprite = instance.StatusEffect.EffectIcon;
        var (sprite, colour, invert) = instance.StatusEffect.StatusEffectType == StatusEffectType.Positive
            ? (_positiveBaseSprite, _positiveBaseColor, _positiveBaseSpriteInvert)
            : (_negativeBaseSprite, _negativeBaseColor, _negativeBaseSpriteInvert);
        (_baseIcon.Sprite, _baseIcon.Colour) = (sprite, colour);
        _baseIcon.Transform.LocalScale = new Vector3(1, invert ? -1 : 1, 1);
        _instance = instance;
        ShowTime();
    }

    /// <summary>Stops following the effect, for the return to the pool.</summary>
    public void Release() => _instance = null;

    protected override void OnEnabled() => ShowTime();

    protected override void OnFrame() => ShowTime();

    private void ShowTime()
    {
        if (_instance != null) _cooldownFill.FillAmount = 1 - _instance.PartLeft;
    }
}
