using R3;
using Talvik.Encounters;
using Talvik.Parties;

namespace Talvik.Barks;

/// <summary>A fight is won, and somebody who fell in it gets up.</summary>
public sealed class FallenGetUpTrigger : BaseTrigger
{
    protected override Observable<Unit> InternalObserveTrigger()
    {
        var (encounters, parties) = (Resolve<EncounterService>(), Resolve<IPartyService>());
        return encounters.ObserveEventComplete
            .Where(isOver => isOver && parties.LocalPlayerPartyValue is { HasFallen: true }).AsUnitObservable();
    }
}
