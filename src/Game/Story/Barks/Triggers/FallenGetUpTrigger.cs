using R3;
using Talvik.Encounters;
using Talvik.Parties;

namespace Talvik.Barks;

/// <summary>
/// A fight is won, and somebody who fell in it gets up to go on. Nobody has to after a great boss: its last words stand alone.
/// </summary>
public sealed class FallenGetUpTrigger : BaseTrigger
{
    protected override Observable<Unit> InternalObserveTrigger()
    {
        var (encounters, parties) = (Resolve<EncounterService>(), Resolve<IPartyService>());
        return encounters.ObserveEventComplete
            .Where(isOver => isOver && encounters.CurrentEncounterValue is not { Type: EncounterType.Boss }
                && parties.LocalPlayerPartyValue is { HasFallen: true }).AsUnitObservable();
    }
}
