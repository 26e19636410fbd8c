using R3;

namespace Talvik.Abilities;

/// <summary>Answers when its owner falls. The ability must be one that the dead can cast.</summary>
public sealed class AbilityPassiveOnDeathTrigger : AbilityPassiveTriggerModule
{
    public override ModuleLimitation Limitation => ModuleLimitation.None;

    public override IEnumerable<Observable<Unit>> GetObservables() => [Caster.ObserveIsDead().Where(static dead => dead).AsUnitObservable()];
}
