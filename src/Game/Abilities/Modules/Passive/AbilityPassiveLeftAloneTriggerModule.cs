using Engine.Injection;
using R3;
using Talvik.Fight;

namespace Talvik.Abilities;

/// <summary>Fires when all who fought beside its owner, a foe, have fallen.</summary>
public sealed class AbilityPassiveLeftAloneTriggerModule : AbilityPassiveTriggerModule
{
    [Inject] private readonly CombatService _combatService = null!;

    public override IEnumerable<Observable<Unit>> GetObservables() =>
        [_combatService.ObserveActiveEnemies.Pairwise().Where(foes => foes.Previous.Length > 1 && foes.Current is [var last] && last == Caster)
            .AsUnitObservable()];
}
