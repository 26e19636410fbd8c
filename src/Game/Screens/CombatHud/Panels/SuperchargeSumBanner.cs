using Engine.Content;
using Engine.Injection;
using Engine.Loop;
using R3;
using Talvik.Abilities;
using Talvik.Common.Text;
using Talvik.Common.Tween;
using Talvik.Fight;
using Talvik.Stats;

namespace Talvik.Screens.CombatHud;

/// <summary>All that a supercharge takes from foes, or gives back to friends, as one large number: it is one great blow, however many it reaches.</summary>
public sealed class SuperchargeSumBanner : FoeWordBanner
{
    /// <summary>Seconds from one hit to the next of the same supercharge.</summary>
    private const float AtOnce = 1;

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
        && _combatService.ShowTimeInstance is { Ability.Type: AbilityType.SuperchargeAbility, Stats: { } healer } && change.Source.Maker == healer;

    private void Add(HealthChangedEvent change)
    {
        bool goesOn = change.Source.Maker == _maker && GameTime.Seconds - _last < AtOnce;
        _sum = (goesOn ? _sum : 0) + (change.Delta > 0 ? change.Delta : change.UncappedDelta);
        (_maker, _last) = (change.Source.Maker, GameTime.Seconds);
        string sum = _sum > 0 ? $"+{NumberTexts.Up(_sum)}" : NumberTexts.Up(-_sum);
        if (goesOn && Object.Active) Change(sum);
        else Show(change.Target, sum);
        _growth.Play();
    }
}
