using R3;
using Talvik.Encounters;
using Talvik.Parties;

namespace Talvik.Barks;

/// <summary>A fight is won, but so few stand that some of the fallen get up at once.</summary>
public sealed class LastStandTrigger : BaseTrigger
{
    protected override Observable<Unit> InternalObserveTrigger()
    {
        var (encounters, parties) = (Resolve<EncounterService>(), Resolve<IPartyService>());
        return encounters.ObserveEventComplete
            .Where(isOver => isOver && parties.LocalPlayerPartyValue is { IsNearlyBeaten: true }).AsUnitObservable();
    }
}
