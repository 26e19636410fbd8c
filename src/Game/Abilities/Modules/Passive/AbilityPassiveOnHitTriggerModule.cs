using Engine.Content;
using R3;

namespace Talvik.Abilities;

/// <summary>Answers to blows that its owner deals or takes.</summary>
public sealed class AbilityPassiveOnHitTriggerModule : AbilityPassiveTriggerModule
{
    [Authored] private HitType _hitType;

    public override IEnumerable<Observable<Unit>> GetObservables() => [_hitType switch
    {
        HitType.DealDamage => AbilitySource.Hit().AsUnitObservable(),
        HitType.TakeDamage => Caster.OnHealthChanged.Where(static change => change.Delta < 0).AsUnitObservable(), // heals and what missed are no blows
        _ => throw new ArgumentOutOfRangeException(nameof(_hitType), _hitType, null),
    }];
}

public enum HitType
{
    DealDamage = 0,
    TakeDamage = 1,
}
