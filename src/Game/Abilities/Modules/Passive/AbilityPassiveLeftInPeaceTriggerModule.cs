using Engine.Injection;
using R3;
using Talvik.Fight;

namespace Talvik.Abilities;

/// <summary>Fires when players have done what a great blow of its owner asked for, and its owner is still there.</summary>
public sealed class AbilityPassiveLeftInPeaceTriggerModule : AbilityPassiveTriggerModule
{
    [Inject] private readonly CombatService _combatService = null!;

    public override IEnumerable<Observable<Unit>> GetObservables() =>
        [GreatBlows.ObserveStopped(_combatService).Where(blow => blow.AbilitySource == AbilitySource).AsUnitObservable()];
}
