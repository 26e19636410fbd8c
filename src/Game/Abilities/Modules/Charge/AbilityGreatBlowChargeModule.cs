using Engine.Content;
using Engine.Injection;
using R3;
using Talvik.Encounters;
using Talvik.Fight;
using Talvik.Stats;

namespace Talvik.Abilities;

/// <summary>
/// Recharges a great blow. Foes take turns with them, and the first one comes when heroes have had time to get ready, so that each can be
/// answered. Whoever makes its owner dizzy without need only makes them angry.
/// </summary>
public sealed class AbilityGreatBlowChargeModule : AbilityChargeModule
{
    /// <summary>Longer than any great blow is wound up.</summary>
    private const float JustBegun = 4;

    /// <summary>Seconds until its owner can do it again.</summary>
    [Authored] private float _recastTime = 18;

    /// <summary>Seconds of a fight, or from its owner's arrival, before the first one.</summary>
    [Authored] private float _firstAfter = 10;

    /// <summary>Seconds for which all other great blows of the fight wait once this one has begun.</summary>
    [Authored] private float _othersWait = 18;

    /// <summary>Once due for the first time, it comes so many seconds after its owner was made dizzy while doing nothing great.</summary>
    [Authored] private float _angryAfter = 2.5f;

    [Inject] private readonly CombatService _combatService = null!;
    [Inject] private readonly EncounterService _encounterService = null!;

    private readonly Timer _timer = new();
    private bool _hasBegun;

    public override bool IsShared => true;
    public override bool IsDone => _timer.IsDone;
    public override float Progress => _timer.Progress;
    public override float RemainingCharge => _timer.RemainingSeconds;

    public override void Setup(Ability ability)
    {
        base.Setup(ability);
        _timer.StartTimer(_firstAfter);
        Keep(_encounterService.ObserveEventStart.Subscribe(_ => _timer.StartTimer(_firstAfter)));
        Keep(Caster.ObservableStatValue(Stat.Stun).Select(static stun => stun > 0).DistinctUntilChanged().Where(static dizzy => dizzy)
            .Subscribe(_ => GetAngry()));
    }

    public override void StartCharging()
    {
        foreach (var foe in _combatService.ActiveEnemies)
            foreach (var blow in GreatBlows.Of(foe))
                if (blow.ChargeModule is AbilityGreatBlowChargeModule other) other.WaitAtLeast(_othersWait);
        _timer.StartTimer(_recastTime);
        _hasBegun = true;
    }

    public override void Charge(float multiplier) => _timer.Update(multiplier);

    public override void FullyCharge() => _timer.Skip(_timer.RemainingSeconds);

    private void WaitAtLeast(float seconds)
    {
        _timer.StartTimer(Math.Max(_timer.RemainingSeconds, seconds));
        _hasBegun = true;
    }

    /// <summary>Not when a blow has just been stopped, its own or a friend's: that was well done.</summary>
    private void GetAngry()
    {
        if (_hasBegun && _timer.ProgressSeconds > JustBegun) _timer.Skip(Math.Max(0, _timer.RemainingSeconds - _angryAfter));
    }
}
