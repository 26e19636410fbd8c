using Engine.Content;
using Engine.Injection;
using R3;
using Talvik.Encounters;
using Talvik.Fight;

namespace Talvik.Abilities;

/// <summary>Fires when a fight begins.</summary>
public sealed class AbilityPassiveCombatTriggerModule : AbilityPassiveTriggerModule
{
    /// <summary>Seconds after the fight has begun.</summary>
    [Authored] private float _delay;

    /// <summary>It also waits while anybody stands open: its sign would take the place of the one that tells players to strike them.</summary>
    [Authored] private bool _waitsForCalm;

    [Inject] private readonly CombatService _combatService = null!;
    [Inject] private readonly EncounterService _encounterService = null!;

    public override IEnumerable<Observable<Unit>> GetObservables()
    {
        var begun = _encounterService.ObserveInEvent.Where(static inEvent => inEvent).Delay(Ability.AbilityDelay(_delay)).AsUnitObservable();
        return [_waitsForCalm ? begun.Select(_ => Observable.EveryUpdate().Where(_ => !GreatBlows.IsAnyOpen(_combatService)).Take(1)).Switch() : begun];
    }
}
