using Engine.Injection;
using Engine.Objects;
using Engine.Ui;
using R3;
using Talvik.Settings;

namespace Talvik.Screens.Menus;

/// <summary>Lets the button on its object open the settings.</summary>
public sealed class SettingsButton : Behaviour
{
    [Inject] private readonly SettingsService _settingsService = null!;

    protected override void OnStarted() =>
        Keep(Object.Get<Button>()!.Clicked.Subscribe(_ => _settingsService.ShowSettingsScreen(canReplayIntroCutscene: true, callback: null)));
}
