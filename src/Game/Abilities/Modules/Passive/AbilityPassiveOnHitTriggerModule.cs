using Engine.Content;
using R3;

namespace Talvik.Abilities;

/// <summary>Fires at each hit that its owner deals, or at each change of its owner's health.</summary>
public sealed class AbilityPassiveOnHitTriggerModule : AbilityPassiveTriggerModule
{
    [Authored] private HitType _hitType;

    public override IEnumerable<Observable<Unit>> GetObservables() => [_hitType switch
    {
        HitType.DealDamage => AbilitySource.Hit().AsUnitObservable(),
        HitType.TakeDamage => Caster.OnHealthChanged.AsUnitObservable(), // also a heal, a dodge or a block
        _ => throw new ArgumentOutOfRangeException(nameof(_hitType), _hitType, null),
    }];
}

public enum HitType
{
    DealDamage = 0,
    TakeDamage = 1,
}
