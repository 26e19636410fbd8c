using Engine.Content;
using Engine.Injection;
using Engine.Ui;
using R3;
using Talvik.Entities;
using Talvik.Fight;

namespace Talvik.Screens.CombatHud;

/// <summary>Shows across the whole picture whose supercharge it is, for as long as the fight holds still for it.</summary>
public sealed class SuperchargeSign : MomentSign
{
    [Authored(Required = true)] private Image _face = null!;
    [Authored(Required = true)] private Label _hero = null!, _ability = null!;

    /// <summary>Takes the colour of the hero's clique.</summary>
    [Authored(Required = true)] private Image _band = null!;

    /// <summary>Real seconds.</summary>
    [Authored] private float _fadeInTime = 0.05f, _fadeOutTime = 0.06f;

    [Inject] private readonly SuperchargeHaltService _superchargeHaltService = null!;

    protected override void OnStarted()
    {
        base.OnStarted();
        Keep(_superchargeHaltService.ObserveShown.Skip(1).Subscribe(Show));
    }

    private void Show(ShowTimeInstance cast)
    {
        bool isShown = cast.Ability != null;
        if (isShown && cast.Stats?.ComponentCache.GetCachedComponent<EntityConfig>() is { } hero)
        {
            (_face.Sprite, _hero.Text, _ability.Text) = (hero.Icon, hero.Name, cast.Ability!.Name);
            if (cast.Stats.Type is { } clique) _band.Colour = clique.Colour;
        }
        Fade(isShown, isShown ? _fadeInTime : _fadeOutTime);
    }
}
