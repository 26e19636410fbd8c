using R3;
using Talvik.Encounters;
using Talvik.Parties;

namespace Talvik.Barks;

/// <summary>A fight is won while a hero lies on the floor, and a room ahead will raise them.</summary>
public sealed class FallenLeftTrigger : BaseTrigger
{
    protected override Observable<Unit> InternalObserveTrigger()
    {
        var (encounters, parties) = (Resolve<EncounterService>(), Resolve<IPartyService>());
        return encounters.ObserveEventComplete.Where(isOver => isOver
            && encounters.CurrentEncounterValue is { IsPeaceful: false, LeadsToHealing: true }
            && parties.LocalPlayerPartyValue is { HasFallen: true, IsNearlyBeaten: false }).AsUnitObservable();
    }
}
