using Engine.Content;
using Engine.Injection;
using R3;
using Talvik.Encounters;
using Talvik.Fight;
using Talvik.Parties;

namespace Talvik.Abilities;

/// <summary>Fires when a fight begins.</summary>
public sealed class AbilityPassiveCombatTriggerModule : AbilityPassiveTriggerModule
{
    /// <summary>Seconds after the fight has begun.</summary>
    [Authored] private float _delay;

    /// <summary>It also waits until players have struck whom they have stopped: its sign would take the place of the one that tells them to.</summary>
    [Authored] private bool _waitsForHit;

    [Inject] private readonly CombatService _combatService = null!;
    [Inject] private readonly EncounterService _encounterService = null!;
    [Inject] private readonly IPartyService _partyService = null!;

    private bool IsHitAwaited => GreatBlows.IsHitAwaited(_combatService, _partyService.LocalPlayerPartyValue);

    public override IEnumerable<Observable<Unit>> GetObservables()
    {
        var begun = _encounterService.ObserveInEvent.Where(static inEvent => inEvent).Delay(Ability.AbilityDelay(_delay)).AsUnitObservable();
        return [_waitsForHit ? begun.Select(_ => Observable.EveryUpdate().Where(_ => !IsHitAwaited).Take(1)).Switch() : begun];
    }
}
