/*
 * Follows the auto-play setting: switching it on in a combat scene starts the notice, switching it
 * off there hides it.
 */
using Engine.Injection;
using Engine.Loop;
using R3;
using Talvik.GameContexts;
using Talvik.Settings;

namespace Talvik.Screens.Run;

/// <summary>Tells during a run that auto-play has been switched on.</summary>
public sealed class AutoCombatModeOverlay : FadingNotice
{
    [Inject] private readonly SettingsService _settingsService = null!;
    [Inject] private readonly GameContextService _contextService = null!;

    public Task TriggerPopup() => Show();

    protected override void OnStarted()
    {
        // Comes before subscribing, so that it can't hide a notice which the subscription starts
        // at once.
        Hide();
        Keep(_settingsService.ObserveAutoPlayActive().Subscribe(isOn =>
        {
            if (_contextService.CurrentContext?.ContextData?.SceneType != SceneType.Combat) return;
            if (isOn) TriggerPopup().Detach();
            else Hide();
        }));
    }
}
