using R3;
using Talvik.Fight;

namespace Talvik.Abilities;

/// <summary>Fires when its owner changes target, and at each of the owner's hits.</summary>
public sealed class AbilityPassiveOnHitChangeTargetTriggerModule : AbilityPassiveTriggerModule
{
    public override IEnumerable<Observable<Unit>> GetObservables()
    {
        if (AbilitySource.Object.Get<TargetTracker>() is { } tracker) yield return tracker.ObserveTarget.AsUnitObservable();
        yield return AbilitySource.Hit().AsUnitObservable();
    }
}
