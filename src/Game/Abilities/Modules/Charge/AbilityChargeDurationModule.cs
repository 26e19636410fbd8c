using Engine.Content;
using R3;
using Talvik.Encounters;

namespace Talvik.Abilities;

/// <summary>Ready again after some seconds.</summary>
public sealed class AbilityChargeDurationModule : AbilityChargeModule
{
    /// <summary>Seconds until the ability can be cast again.</summary>
    [Authored] private float _recastTime;

    /// <summary>How far the ability has recharged when its owner appears.</summary>
    [Authored(Min = 0, Max = 1)] private float _startingChargePercentage = 0.5f;

    /// <summary>After a cast it recharges only from the next fight on.</summary>
    [Authored] private bool _oncePerEncounter;

    private readonly Timer _timer = new();
    private bool _canCharge = true;

    public override bool IsDone => _timer.IsDone;
    public override float Progress => _timer.Progress;
    public override float RemainingCharge => _timer.RemainingSeconds;

    public override void Setup(Ability ability)
    {
        base.Setup(ability);
        StartTimer(_recastTime);
        _timer.Skip(_recastTime * _startingChargePercentage);
        if (_oncePerEncounter) Keep(Service<EncounterService>().ObserveEventStart.Subscribe(_ => _canCharge = true));
    }

    public override void StartCharging()
    {
        if (_oncePerEncounter) _canCharge = false;
        StartTimer(_recastTime);
    }

    /// <summary>Starts a recharge of so many seconds.</summary>
    public void StartTimer(float seconds) => _timer.StartTimer(seconds);

    /// <summary>A cast that was called off does not count as the one of this fight: a stun would cost a boss a whole phase.</summary>
    public override void Charge(float multiplier)
    {
        if (_canCharge || BaseAbility.WasCalledOff) _timer.Update(multiplier);
    }

    public override void FullyCharge() => _timer.Skip(_timer.RemainingSeconds);
}
