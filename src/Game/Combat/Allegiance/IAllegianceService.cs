using R3;

namespace Talvik.Allegiance;

/// <summary>Lists the allegiance groups, and the entities that have an allegiance.</summary>
public interface IAllegianceService
{
    AllegianceGroup[] Groups { get; }
    AssignedAllegiance[] EntitiesWithAllegiance { get; }
    Observable<AssignedAllegiance[]> ObserveEntitiesWithAllegiance();
    void RegisterEntityWithAllegiance(AssignedAllegiance entity);
    void UnregisterEntityWithAllegiance(AssignedAllegiance entity);
}
