using R3;
using Talvik.Common.Collections;

namespace Talvik.Allegiance;

public sealed class AllegianceService(AllegianceGroupDatabase allegianceGroups) : IAllegianceService
{
    private readonly WatchedSet<AssignedAllegiance> _entitiesWithAllegiance = new();

    public AllegianceGroup[] Groups => [.. allegianceGroups.GetAllContents()];
    public AssignedAllegiance[] EntitiesWithAllegiance => _entitiesWithAllegiance.Values;

    public Observable<AssignedAllegiance[]> ObserveEntitiesWithAllegiance() => _entitiesWithAllegiance.ObserveValues;
    public void RegisterEntityWithAllegiance(AssignedAllegiance entity) => _entitiesWithAllegiance.Add(entity);
    public void UnregisterEntityWithAllegiance(AssignedAllegiance entity) => _entitiesWithAllegiance.Remove(entity);
}
