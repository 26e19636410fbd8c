using R3;
using Talvik.Abilities;
using Talvik.Encounters;
using Talvik.Parties;

namespace Talvik.Barks;

/// <summary>A fight is won, another one follows, and somebody needs a potion that the party has. It can be drunk as soon as that one begins.</summary>
public sealed class ThirstyTrigger : BaseTrigger
{
    protected override Observable<Unit> InternalObserveTrigger()
    {
        var (encounters, parties) = (Resolve<EncounterService>(), Resolve<IPartyService>());
        return encounters.ObserveEventComplete.Where(isOver => isOver
            && encounters.CurrentEncounterValue is { IsPeaceful: false, Transitions: [{ IsPeaceful: false }] }
            && Rescue.HasPotion(parties.LocalPlayerPartyValue)).AsUnitObservable();
    }
}
