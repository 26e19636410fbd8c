using Engine.Content;
using Engine.Injection;
using Engine.Objects;
using R3;
using Talvik.Generation;
using Talvik.Navigation;
using Talvik.Run;

namespace Talvik.Screens.Run;

/// <summary>Shows controls of a run once a realm has grown far enough, and not during the choice of doors.</summary>
public sealed class GameplayHandlingLayout : Behaviour
{
    /// <summary>The realm whose level counts. Without one the controls are left alone.</summary>
    [Authored] private DungeonInstanceDefinition? _dungeon;

    /// <summary>Counted from 0.</summary>
    [Authored] private int _unlockAtEvolutionLevel;

    [Inject] private readonly DungeonService _dungeonService = null!;
    [Inject] private readonly NavigationService _navigationService = null!;

    protected override void OnStarted()
    {
        if (_dungeon == null) return;
        Keep(_dungeonService.ObserveDungeonState(_dungeon).CombineLatest(_navigationService.ObserveNavigationScreenModel(),
            (state, doors) => doors == null && state.EvolutionLevel >= _unlockAtEvolutionLevel)
            .Subscribe(isShown => Object.Active = isShown));
    }
}
