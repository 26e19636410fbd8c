using Engine.Content;
using R3;

namespace Talvik.Abilities;

/// <summary>Answers to blows that its owner deals, or to whatever reaches its owner's health.</summary>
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
