using Engine.Content;
using R3;
using Talvik.Encounters;

namespace Talvik.Abilities;

/// <summary>Ready again after some seconds.</summary>
public sealed class AbilityChargeDurationModule : AbilityTimedChargeModule
{
    /// <summary>Seconds until the ability can be cast again.</summary>
    [Authored] private float _recastTime;

    /// <summary>How far the ability has recharged when its owner appears.</summary>
    [Authored(Min = 0, Max = 1)] private float _startingChargePercentage = 0.5f;

    /// <summary>After a cast it recharges only from the next fight on.</summary>
    [Authored] private bool _oncePerEncounter;

    private bool _canCharge = true;

    public float RecastTime => _recastTime;

    public override void Setup(Ability ability)
    {
        base.Setup(ability);
        StartTimer(_recastTime);
        Timer.Skip(_recastTime * _startingChargePercentage);
        if (_oncePerEncounter) Keep(Service<EncounterService>().ObserveEventStart.Subscribe(_ => _canCharge = true));
    }

    public override void StartCharging()
    {
        if (_oncePerEncounter) _canCharge = false;
        StartTimer(_recastTime);
    }

    /// <summary>Starts a recharge of so many seconds.</summary>
    public void StartTimer(float seconds) => Timer.StartTimer(seconds);

    /// <summary>A cast that was called off does not count as the one of this fight: a stun would cost a boss a whole phase.</summary>
    public override void Charge(float multiplier)
    {
        if (_canCharge || BaseAbility.WasCalledOff) base.Charge(multiplier);
    }
}
