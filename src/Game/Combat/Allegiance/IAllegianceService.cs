using R3;

namespace Talvik.Allegiance;

/// <summary>Knows who takes sides.</summary>
public interface IAllegianceService
{
    AllegianceGroup[] Groups { get; }
    AssignedAllegiance[] EntitiesWithAllegiance { get; }
    Observable<AssignedAllegiance[]> ObserveEntitiesWithAllegiance();
    void RegisterEntityWithAllegiance(AssignedAllegiance entity);
    void UnregisterEntityWithAllegiance(AssignedAllegiance entity);
}
