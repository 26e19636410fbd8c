using Engine.Content;
using Engine.Injection;
using Engine.Objects;
using Engine.Ui;
using R3;
using Talvik.Chests;
using Talvik.UI;

namespace Talvik.Screens.Run;

/// <summary>Closes the run's map: by its button, when the player's controls go, and when the run ends.</summary>
public sealed class EncounterMapScreen : Behaviour
{
    [Authored(Required = true)] private Button _backButton = null!;

    /// <summary>Shown again when the map closes.</summary>
    [Authored] private SceneObject[] _elementsToUnhide = [];

    [Inject] private readonly UIService _uiService = null!;
    [Inject] private readonly ChestService _chestService = null!;

    protected override void OnStarted() => Keep(Observable.Merge(
        _backButton.Clicked,
        _uiService.ObservePlayerHudHidden(),
        _chestService.ObserveDungeonResultAnimationModel().WhereNotNull().AsUnitObservable()).Prepend(Unit.Default).Subscribe(_ =>
    {
        ScreenMotion.Switch(Object, false);
        foreach (var element in _elementsToUnhide) element.Active = true;
    }));
}
