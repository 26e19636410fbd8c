using Engine.Injection;
using Engine.Navigation;
using Engine.Objects;
using Talvik.Chests;

namespace Talvik.Encounters;

/// <summary>Stands on the root of every room, beside its floor, which can be walked on while the room is shown.</summary>
public sealed class EncounterSceneRoot : Behaviour
{
    [Inject] private readonly NavMeshService _navMeshService = null!;

    private NavigationSurface _navMeshSurface = null!;

    /// <summary>None in a room that has no place for a chest.</summary>
    public EncounterRewardHandler? Reward { get; private set; }

    /// <summary>Puts in the foes and the chest.</summary>
    public void Furnish(EncounterConfig room)
    {
        if (room.Event != null) Object.GetBelow<CombatEventSpawner>()?.SetupEvent(room.Event, room.Wildcard);
        Reward = Object.GetBelow<EncounterRewardHandler>();
        Reward?.SpawnChests(room);
    }

    protected override void OnCreated() =>
        _navMeshSurface = Object.Get<NavigationSurface>() ?? throw new InvalidOperationException($"The room '{Object}' has no floor.");

    protected override void OnEnabled() => _navMeshService.RegisterNavMeshSurface(_navMeshSurface);

    protected override void OnDisabled() => _navMeshService.UnregisterNavMeshSurface(_navMeshSurface);
}
