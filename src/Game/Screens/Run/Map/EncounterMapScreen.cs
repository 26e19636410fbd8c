using Engine.Content;
using Engine.Injection;
using Engine.Objects;
using Engine.Ui;
using R3;
using Talvik.UI;

namespace Talvik.Screens.Run;

/// <summary>Closes the run's map: by its button, and when the player's controls go.</summary>
public sealed class EncounterMapScreen : Behaviour
{
    [Authored(Required = true)] private Button _backButton = null!;

    /// <summary>Shown again when the map closes.</summary>
    [Authored] private SceneObject[] _elementsToUnhide = [];

    [Inject] private readonly UIService _uiService = null!;

    protected override void OnStarted() =>
        Keep(_backButton.Clicked.Merge(_uiService.ObservePlayerHudHidden()).Prepend(Unit.Default).Subscribe(_ =>
        {
            ScreenMotion.Switch(Object, false);
            foreach (var element in _elementsToUnhide) element.Active = true;
        }));
}
