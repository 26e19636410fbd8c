using Engine.Content;
using Engine.Injection;
using R3;
using Talvik.Fight;
using Talvik.Parties;

namespace Talvik.Abilities;

/// <summary>Charged by the damage that the owner or the player's party deals or takes.</summary>
public sealed class AbilityChargeDamageModule : AbilityChargeModule
{
    [Authored] private float _damageNeeded;

    /// <summary>Which damage fills the charge. With a party kind, the party's damage counts instead of the owner's.</summary>
    [Authored] private DamageType _damageType;

    /// <summary>The most charge that one hit adds; 0 sets no limit.</summary>
    [Authored] private float _damageClamp;

    /// <summary>Charge gained for each point of damage.</summary>
    [Authored] private float _damageScale = 1;

    [Inject] private readonly IPartyService _partyService = null!;

    private float _currentDamage;

    public override bool IsDone => _currentDamage >= _damageNeeded;
    public override float Progress => _damageNeeded > 0 ? Math.Clamp(_currentDamage / _damageNeeded, 0, 1) : 1;
    public override float RemainingCharge => _damageNeeded - _currentDamage;

    public override void Setup(Ability ability)
    {
        base.Setup(ability);
        if (_damageType.HasFlag(DamageType.IncomingPartyDamage))
            Count(_partyService.ObservePlayerPartyMembers.ObserveAny(static member => member.Stats.OnHealthChanged));
        else if (_damageType.HasFlag(DamageType.IncomingDamage)) Count(Caster.OnHealthChanged);
        if (_damageType.HasFlag(DamageType.OutgoingPartyDamage))
            Count(_partyService.ObservePlayerPartyMembers.ObserveAny(static member => member.AbilitySet.Hit()));
        else if (_damageType.HasFlag(DamageType.OutgoingDamage)) Count(AbilitySource.Hit());
    }

    public override void StartCharging() => _currentDamage = 0;

    public override void FullyCharge() => _currentDamage = _damageNeeded;

    private void Count(Observable<HealthChangedEvent> changes) => Keep(changes.Subscribe(change =>
    {
        float points = _damageScale * Math.Max(-change.Delta, 0);
        _currentDamage += _damageClamp > 0 ? Math.Min(points, _damageClamp) : points;
    }));

    [Flags]
    public enum DamageType
    {
        IncomingDamage = 1,
        OutgoingDamage = 2,
        IncomingPartyDamage = 4,
        OutgoingPartyDamage = 8,
    }
}
