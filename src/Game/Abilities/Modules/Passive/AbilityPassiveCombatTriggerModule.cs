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

    /// <summary>It also waits for its turn among the great blows, and for somebody who could answer what its owner will ask for.</summary>
    [Authored] private bool _waitsForCalm;

    [Inject] private readonly CombatService _combatService = null!;
    [Inject] private readonly EncounterService _encounterService = null!;
    [Inject] private readonly IPartyService _partyService = null!;

    public override IEnumerable<Observable<Unit>> GetObservables()
    {
        var begun = _encounterService.ObserveInEvent.Where(static inEvent => inEvent).Delay(Ability.AbilityDelay(_delay)).AsUnitObservable();
        return [_waitsForCalm ? begun.Select(_ => Observable.EveryUpdate().Where(_ => HasItsTurn()).Take(1).Do(_ => BringMana())).Switch() : begun];
    }

    private void BringMana()
    {
        if (_partyService.LocalPlayerPartyValue is { } party) GreatBlows.PayForMoment(Caster, party);
    }

    private bool HasItsTurn() => _partyService.LocalPlayerPartyValue is not { } party || GreatBlows.HasItsTurn(Caster, _combatService, party);
}
