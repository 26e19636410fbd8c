using System.Collections;
using Engine.Content;
using Engine.Injection;
using Engine.Objects;
using Engine.Ui;
using R3;
using Talvik.Common.Tween;
using Talvik.Run;
using Talvik.UI;
using Talvik.Worlds;

namespace Talvik.Screens.Realms;

/// <summary>The realms side by side. When the player's level opens the next one, the screen scrolls there and unlocks it.</summary>
public sealed class WorldSelectionScreenViewModel : AbstractViewModel<WorldSelectionScreenModel>
{
    /// <summary>The page of each world.</summary>
    [Authored(Required = true)] private WorldPanel[] _worldPanels = [];
    [Authored(Required = true)] private PaginatedScroller _worldScroller = null!;

    /// <summary>The scroll to a page that was clicked.</summary>
    [Authored] private TweenParameters? _selectTween;

    /// <summary>Where a page comes to rest, measured from the middle of the screen.</summary>
    [Authored] private Vector2 _selectOffset;

    /// <summary>The scroll to a page that is about to be unlocked.</summary>
    [Authored] private TweenParameters? _unlockTween;

    /// <summary>Gives way to an unlock: one piece of news at a time, and the risen realm wears a mark anyway.</summary>
    [Authored] private WorldLevelUpSequence? _levelUpSequence;

    /// <summary>Greets the player in a world that has just opened, and goes by itself.</summary>
    [Authored(Required = true)] private SceneObject _greeting = null!;

    /// <summary>Seconds for which it is there.</summary>
    [Authored] private float _greetingTime = 4.8f;

    [Inject] private readonly WorldSelectionService _worldSelectionService = null!;
    [Inject] private readonly DungeonService _dungeonService = null!;
    [Inject] private readonly UIService _uiService = null!;

    private Routine? _unlockRoutine, _greetingRoutine;
    private bool _positionInitialised;

    /// <returns>The running scroll, if there is one.</returns>
    public Routine? ScrollToWorld(WorldDefinition? world, bool instant, Vector2 offset, TweenParameters? tween) =>
        Array.Find(_worldPanels, page => page.World == world) is { } found
            ? _worldScroller.SnapTo((UiRect)found.Panel.Transform, instant, offset, tween)
            : null;

    protected override void OnStarted()
    {
        Keep(_worldSelectionService.ObserveWorldSelectionScreenModel().Subscribe(model => Model = model));
        Keep(_worldSelectionService.ObserveFocusedWorld().Subscribe(world =>
            ScrollToWorld(world, instant: false, _selectOffset, _selectTween)));
        Keep(_dungeonService.ObserveCurrentWorld().Subscribe(current =>
        {
            foreach (var page in _worldPanels) page.Panel.ShowChosen(page.World == current);
        }));
    }

    protected override void OnDisabled()
    {
        StopUnlocking();
        EndGreeting();
    }

    protected override void OnModelChanged()
    {
        if (!ShowOrHide()) return;
        foreach (var page in _worldPanels) page.Panel.Model = Model.WorldStates[page.World];
        var worlds = Model.WorldStates.OrderBy(static entry => entry.Key.Order).ToList();
        if (!_positionInitialised)
        {
            _positionInitialised = true;
            ScrollToWorld(_dungeonService.CurrentWorld, instant: true, _selectOffset, null);
        }
        StopUnlocking();
        var reached = worlds.Find(static entry => entry.Value.Locked && entry.Value.PlayerLevel >= entry.Value.PlayerLevelRequired).Key;
        if (reached != null && Model.CanUnlock) _unlockRoutine = Run(Unlock(reached));
    }

    private IEnumerator Unlock(WorldDefinition world)
    {
        _uiService.BlockInput(this, true);
        yield return null; // the popup may begin in this frame
        _levelUpSequence?.Hide();
        yield return ScrollToWorld(world, instant: false, _selectOffset, _unlockTween);
        _uiService.BlockInput(this, false); // before the unlock, whose new model may begin the next one
        Model?.OnUnlockWorld?.Invoke(world);
        EndGreeting();
        _greetingRoutine = Run(Greet());
    }

    private IEnumerator Greet()
    {
        _greeting.Active = true;
        yield return new Pause(_greetingTime);
        _greeting.Active = false;
    }

    private void EndGreeting()
    {
        _greetingRoutine?.Stop();
        _greeting.Active = false;
    }

    private void StopUnlocking()
    {
        if (_unlockRoutine == null) return;
        _unlockRoutine.Stop();
        _unlockRoutine = null;
        _uiService.BlockInput(this, false);
    }

    public sealed class WorldPanel
    {
        [Authored(Required = true)] public WorldDefinition World = null!;
        [Authored(Required = true)] public WorldSelectPanelViewModel Panel = null!;
    }
}
