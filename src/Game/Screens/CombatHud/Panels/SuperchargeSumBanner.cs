using Engine.Content;
using Engine.Injection;
using Engine.Loop;
using Engine.Ui;
using R3;
using Talvik.Abilities;
using Talvik.Common.Text;
using Talvik.Common.Tween;
using Talvik.Fight;
using Talvik.Stats;

namespace Talvik.Screens.CombatHud;

/// <summary>
/// All that a supercharge takes from foes, or gives back to friends, as one large number: it is one great blow, however many it reaches. It always stands
/// in the same place, where it hides nobody.
/// </summary>
public sealed class SuperchargeSumBanner : CastBanner
{
    /// <summary>Seconds from one hit to the next of the same supercharge.</summary>
    private const float AtOnce = 1;

    [Authored(Required = true)] private Label _number = null!;

    /// <summary>Played each time that the number grows.</summary>
    [Authored(Required = true)] private AbstractTweener _growth = null!;

    [Inject] private readonly CombatService _combatService = null!;

    private BaseStats? _maker;
    private float _sum;
    private double _last = double.NegativeInfinity;

    protected override void OnStarted()
    {
        base.OnStarted();
        Keep(_combatService.OnHealthChanged.Where(change => change.IsSuperchargeHit || IsSuperchargeHeal(change)).Subscribe(Add));
    }

    /// <summary>Heals don't tell what they come from. While everything else is slow, they are the supercharge's.</summary>
    private bool IsSuperchargeHeal(HealthChangedEvent change) => change.Delta > 0 && change.Target.IsPlayer()
        && _combatService.ShowTimeInstance is { Ability: { Type: AbilityType.SuperchargeAbility } cast, Stats: { } healer }
        && !cast.TargetType.HasFlag(AbilityTargetType.Enemy) && change.Source.Maker == healer;

    private void Add(HealthChangedEvent change)
    {
        bool goesOn = change.Source.Maker == _maker && GameTime.Seconds - _last < AtOnce;
        _sum = (goesOn ? _sum : 0) + (change.Delta > 0 ? change.Delta : change.UncappedDelta);
        (_maker, _last) = (change.Source.Maker, GameTime.Seconds);
        _number.Text = _sum > 0 ? $"+{NumberTexts.Up(_sum)}" : NumberTexts.Up(-_sum);
        Show(inGameTime: true);
        _growth.Play();
    }
}
