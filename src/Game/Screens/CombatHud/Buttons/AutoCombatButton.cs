/*
 * Keeps the toggle and the auto-play setting in step both ways: a change of the setting moves the
 * toggle and plays its tween, and a press writes the setting.
 */
using Engine.Content;
using Engine.Injection;
using Engine.Objects;
using Engine.Ui;
using R3;
using Talvik.Common.Tween;
using Talvik.Settings;

namespace Talvik.Screens.CombatHud;

/// <summary>Lets the heroes use their abilities by themselves.</summary>
public sealed class AutoCombatButton : Behaviour
{
    [Authored(Required = true)] private Toggle _toggle = null!;

    [Authored, TweenerCollection.Validate("True", "False")]
    private TweenerCollection _tweenerCollection = new();

    [Inject] private readonly SettingsService _settingsService = null!;

    protected override void OnStarted()
    {
        Keep(_settingsService.ObserveAutoPlayActive().Subscribe(active =>
        {
            // The subscription below listens to Changed, so a set that raised it would send this
            // value back to the service.
            _toggle.SetSilently(active);
            _tweenerCollection.PlayNextTween(active ? "True" : "False");
        }));
        Keep(_toggle.Changed.Subscribe(_settingsService.SetAutoPlayActive));
    }

    protected override void OnDestroyed() => _tweenerCollection.Dispose();
}
