using Engine.Content;
using Engine.Injection;
using Engine.Loop;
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

    /// <summary>It fires as well when its owner gets the ability, so that players see what they have taken.</summary>
    [Authored] private bool _alsoAtOnce;

    /// <summary>It also waits for its turn among the great blows, and for somebody who could answer what its owner will ask for.</summary>
    [Authored] private bool _waitsForCalm;

    /// <summary>Its turn comes before any foe's: what players saw stand there for long would never have told them what it is for.</summary>
    [Authored] private bool _opensFight;

    [Inject] private readonly CombatService _combatService = null!;
    [Inject] private readonly EncounterService _encounterService = null!;
    [Inject] private readonly IPartyService _partyService = null!;

    public override IEnumerable<Observable<Unit>> GetObservables()
    {
        var begins = _encounterService.ObserveInEvent.Where(static inEvent => inEvent).AsUnitObservable();
        var delay = Ability.AbilityDelay(_delay);
        return [!_waitsForCalm ? _alsoAtOnce ? begins.Delay(delay).Prepend(Unit.Default) : begins.Delay(delay)
            : _opensFight ? begins.Select(_ => AwaitTurn(delay)).Switch()
            : begins.Delay(delay).Select(_ => AwaitTurn(TimeSpan.Zero)).Switch()];
    }

    /// <summary>Foes leave it the turn from now on.</summary>
    private Observable<Unit> AwaitTurn(TimeSpan atLeast)
    {
        double earliest = GameTime.Seconds + atLeast.TotalSeconds;
        return Observable.EveryUpdate().Where(_ => HasItsTurn() && GameTime.Seconds >= earliest).Take(1).Do(_ => BringHelp());
    }

    private void BringHelp()
    {
        if (_partyService.LocalPlayerPartyValue is not { } party) return;
        if (_opensFight && GreatBlows.MomentOf(Caster) is { } moment) GreatBlows.ReadyHelp(moment, party);
        else GreatBlows.PayForMoment(Caster, party);
    }

    private bool HasItsTurn() => _partyService.LocalPlayerPartyValue is not { } party
        || GreatBlows.HasItsTurn(Caster, _combatService, party, _opensFight);
}
