/*
 * Asks the pause service for the pause screen at each click of its button, and leaves the pausing
 * itself to that service.
 */
using Engine.Content;
using Engine.Injection;
using Engine.Objects;
using Engine.Ui;
using R3;
using Talvik.Time;

namespace Talvik.Screens.Menus;

public sealed class PauseButton : Behaviour
{
    [Authored(Required = true)] private Button _pauseButton = null!;

    [Inject] private readonly PauseService _pauseService = null!;

    protected override void OnStarted() => Keep(_pauseButton.Clicked.Subscribe(_ => _pauseService.ShowPauseScreen()));
}
