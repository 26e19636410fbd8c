using Engine.Content;
using Engine.Injection;
using R3;
using Talvik.Encounters;

namespace Talvik.Abilities;

/// <summary>Fires when a fight begins.</summary>
public sealed class AbilityPassiveCombatTriggerModule : AbilityPassiveTriggerModule
{
    /// <summary>Seconds after the fight has begun.</summary>
    [Authored] private float _delay;

    [Inject] private readonly EncounterService _encounterService = null!;

    public override IEnumerable<Observable<Unit>> GetObservables() =>
        [_encounterService.ObserveInEvent.Where(static inEvent => inEvent).Delay(Ability.AbilityDelay(_delay)).AsUnitObservable()];
}
