using R3;
using Talvik.Encounters;
using Talvik.Tutorials;

namespace Talvik.Conditions;

/// <summary>
/// Holds from the moment in which the squad stands at the entrance of a room until its fight begins: nothing is lost while somebody
/// explains something. Not in the first room of a run, nor where others talk; and of several lessons that wait for it only the first
/// begins. Behind a room in which something was taught comes one that belongs to the player alone.
/// </summary>
public sealed class ArrivalCondition : GameCondition
{
    public override Observable<bool> ObserveConditionsMet()
    {
        var (rooms, lessons) = (Service<EncounterService>(), Service<FtueService>());
        return ObserveArrivals().Select(arrivals => lessons.ActiveTutorial == null && lessons.LastEnd <= arrivals.Previous
                && rooms.CurrentEncounterValue is { Event: not null, Dialogue: null } room && room != rooms.BaseEncounterValue)
            .Merge(rooms.ObserveEventStart.Select(static _ => false)).Prepend(false).DistinctUntilChanged();
    }
}
