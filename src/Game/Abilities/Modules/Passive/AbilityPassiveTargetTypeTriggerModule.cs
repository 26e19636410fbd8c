/*
 * Turns an enemy that the combat service reports as added into a signal, if its type equals the
 * authored one.
 */
using Engine.Content;
using Engine.Injection;
using R3;
using Talvik.Fight;
using Talvik.Roster;
using Talvik.Stats;

namespace Talvik.Abilities;

/// <summary>Fires when a foe of a certain clique appears.</summary>
public sealed class AbilityPassiveTargetTypeTriggerModule : AbilityPassiveTriggerModule
{
    [Authored(Required = true)] private ElementalType _triggerType = null!;

    [Inject] private readonly CombatService _combatService = null!;

    /// <summary>
    /// Each matching foe gives its own signal, so three of them make three.
    /// </summary>
    public override IEnumerable<Observable<Unit>> GetObservables() =>
        [_combatService.ObserveAddedEnemy.Where(IsValidTarget).AsUnitObservable()];

    public bool IsValidTarget(BaseStats target) => target.Type == _triggerType;
}
