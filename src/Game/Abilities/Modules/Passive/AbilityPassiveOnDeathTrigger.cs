using R3;

namespace Talvik.Abilities;

/// <summary>Fires when its owner dies. The ability must be castable on death.</summary>
public sealed class AbilityPassiveOnDeathTrigger : AbilityPassiveTriggerModule
{
    public override ModuleLimitation Limitation => ModuleLimitation.None;

    public override IEnumerable<Observable<Unit>> GetObservables() =>
        [Caster.ObserveIsDead().Where(static dead => dead).AsUnitObservable()];
}
