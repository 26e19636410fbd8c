using Engine.Injection;
using Engine.Objects;
using Engine.Ui;
using R3;
using Talvik.Settings;
using Talvik.Tutorials;

namespace Talvik.Screens.Menus;

/// <summary>Lets the button on its object open the settings.</summary>
public sealed class SettingsButton : Behaviour
{
    [Inject] private readonly SettingsService _settingsService = null!;
    [Inject] private readonly FtueService _ftueService = null!;

    /// <summary>
    /// The tutorial is looked up at the click, not at the start, so the intro can be replayed only
    /// if no tutorial is active at that moment. The object must carry a Button.
    /// </summary>
    protected override void OnStarted() =>
        Keep(Object.Get<Button>()!.Clicked.Subscribe(_ =>
            _settingsService.ShowSettingsScreen(canReplayIntroCutscene: _ftueService.ActiveTutorial == null, callback: null)));
}
