using R3;
using Talvik.Encounters;
using Talvik.Parties;

namespace Talvik.Barks;

/// <summary>A fight is won, and whoever has fallen is about to get up.</summary>
public sealed class HelpedUpTrigger : BaseTrigger
{
    protected override Observable<Unit> InternalObserveTrigger()
    {
        var (encounters, parties) = (Resolve<EncounterService>(), Resolve<IPartyService>());
        return encounters.ObserveEventComplete
            .Where(isOver => isOver && parties.LocalPlayerPartyValue is { HasFallen: true }).AsUnitObservable();
    }
}
