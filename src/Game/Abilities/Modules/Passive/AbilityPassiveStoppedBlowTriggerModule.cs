using Engine.Injection;
using R3;
using Talvik.Fight;

namespace Talvik.Abilities;

/// <summary>Fires when a foe has to drop its great blow.</summary>
public sealed class AbilityPassiveStoppedBlowTriggerModule : AbilityPassiveTriggerModule
{
    [Inject] private readonly CombatService _combatService = null!;

    public override IEnumerable<Observable<Unit>> GetObservables() => [GreatBlows.ObserveStopped(_combatService).AsUnitObservable()];
}
