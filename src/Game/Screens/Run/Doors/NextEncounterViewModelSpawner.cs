using Engine.Content;
using Engine.Injection;
using Engine.Objects;
using R3;
using Talvik.Navigation;
using Talvik.Roster;

namespace Talvik.Screens.Run;

/// <summary>Puts a marker over each door that is offered, and an arrow before each open one.</summary>
public sealed class NextEncounterViewModelSpawner : Behaviour
{
    [Authored(Required = true)] private NextEncounterWorldViewModel _nextEncounterViewModelPrefab = null!;

    /// <summary>Copied for each door that has no arrow of its own.</summary>
    [Authored(Required = true)] private NavigationPointerViewModel _navigationPointerPrefab = null!;

    /// <summary>Metres from the door into the room, to the arrow.</summary>
    [Authored] private float _pointerDistanceFromExit = 2;

    /// <summary>Metres from the door's foot up to the marker.</summary>
    [Authored] private float _nextEncounterDistanceFromGround = 2;

    /// <summary>Metres from the door into the room, to the marker.</summary>
    [Authored] private float _nextEncounterDistanceFromExit = 0.15f;

    [Inject] private readonly NavigationService _navigationService = null!;
    [Inject] private readonly CharacterDifficultyTierConfig _characterDifficultyTierConfig = null!;

    private readonly List<NextEncounterWorldViewModel> _spawnedNextEncounterViewModels = [];
    private readonly HashSet<NavigationPointerViewModel> _trackedPointers = [];

    public void LayoutModels(List<(PartyNavNode Node, NextEncounterWorldModel Model)> models)
    {
        while (_spawnedNextEncounterViewModels.Count < models.Count)
            _spawnedNextEncounterViewModels.Add(_nextEncounterViewModelPrefab.Copy(Object));
        foreach (var (i, marker) in _spawnedNextEncounterViewModels.Index())
        {
            marker.Model = i < models.Count ? models[i].Model : null;
            if (marker.Model == null) continue;
            var exit = models[i].Node.ExitTransform;
            marker.Transform.Position =
                exit.Position - exit.Forward * _nextEncounterDistanceFromExit + Vector3.UnitY * _nextEncounterDistanceFromGround;
            marker.Transform.Rotation = exit.Rotation;
            PointAt(exit, marker.Model);
        }
        if (models.Count > 0) return;
        foreach (var pointer in _trackedPointers) pointer.Object.Destroy();
        _trackedPointers.Clear();
    }

    protected override void OnStarted() => Keep(_navigationService.ObserveNextEncounterModels().Subscribe(LayoutModels));

    private void PointAt(Transform exit, NextEncounterWorldModel room)
    {
        var pointer = exit.Object.GetBelow<NavigationPointerViewModel>(withInactive: true)
            ?? _navigationPointerPrefab.Copy(exit.Position - exit.Forward * _pointerDistanceFromExit, exit.Rotation, Object);
        _trackedPointers.Add(pointer);
        var tier = _characterDifficultyTierConfig.GetDifficultyTier(room.SquadPowerLevel, room.PowerLevel ?? 0);
        pointer.Model = room.Locked ? null : new NavigationPointerModel(tier.TierColour);
    }
}
