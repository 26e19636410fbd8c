using Engine.Content;
using Engine.Objects;
using Engine.Ui;
using R3;
using Talvik.UI;

namespace Talvik.Screens.Run;

/// <summary>The button that opens the run's map.</summary>
public sealed class EncounterMapHud : Behaviour
{
    [Authored(Required = true)] private SceneObject _mapScreen = null!;
    [Authored(Required = true)] private Button _mapScreenButton = null!;

    /// <summary>Hidden while the map is open.</summary>
    [Authored] private SceneObject[] _elementsToHide = [];

    protected override void OnStarted() => Keep(_mapScreenButton.Clicked.Subscribe(_ =>
    {
        ScreenMotion.Switch(_mapScreen, true);
        foreach (var element in _elementsToHide) element.Active = false;
    }));
}
