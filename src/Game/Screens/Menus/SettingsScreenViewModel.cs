/*
 * Connects the controls of the settings screen with SettingsService in both directions. Models
 * from the service flow through OnModelChanged into sliders, toggles and labels, while changes and
 * clicks by the player go to the actions that the current model carries. This class stores no
 * setting of its own. OnStarted wires the controls before it subscribes, so they are ready when
 * the first model arrives.
 */
using Engine.Content;
using Engine.Injection;
using Engine.Ui;
using R3;
using Talvik.Settings;
using Talvik.UI;

namespace Talvik.Screens.Menus;

public sealed class SettingsScreenViewModel : AbstractViewModel<SettingsScreenModel>
{
    [Authored(Required = true)] private Slider _audioVolumeSlider = null!;
    [Authored(Required = true)] private Label _audioVolumeText = null!;
    [Authored(Required = true)] private Slider _musicVolumeSlider = null!;
    [Authored(Required = true)] private Label _musicVolumeText = null!;
    [Authored(Required = true)] private Slider _effectsVolumeSlider = null!;
    [Authored(Required = true)] private Label _effectsVolumeText = null!;

    /// <summary>Only for devices that can vibrate.</summary>
    [Authored] private Toggle? _vibrationToggle;
    [Authored(Required = true)] private Toggle _batterySaverToggle = null!;
    [Authored(Required = true)] private Button _privacyButton = null!;
    [Authored(Required = true)] private Button _termsButton = null!;
    [Authored(Required = true)] private Button _creditsButton = null!;
    [Authored(Required = true)] private Button _replayIntroCutsceneButton = null!;
    [Authored(Required = true)] private Button _dismissButton = null!;

    /// <summary>The area around the panel, which closes the screen too.</summary>
    [Authored(Required = true)] private Button _backgroundButton = null!;

    [Inject] private readonly SettingsService _settingsService = null!;

    protected override void OnStarted()
    {
        OnChange(_audioVolumeSlider.Changed, model => model.AudioVolumeChanged);
        OnChange(_musicVolumeSlider.Changed, model => model.MusicVolumeChanged);
        OnChange(_effectsVolumeSlider.Changed, model => model.EffectsVolumeChanged);
        // The toggle is optional, and its Changed can be read only if it is there.
        if (_vibrationToggle != null) OnChange(_vibrationToggle.Changed, model => model.VibrationEnabledChanged);
        OnChange(_batterySaverToggle.Changed, model => model.BatterySaverEnabledChanged);
        OnClick(_privacyButton, model => model.PrivacyClicked);
        OnClick(_termsButton, model => model.TermsClicked);
        OnClick(_creditsButton, model => model.CreditsClicked);
        OnClick(_replayIntroCutsceneButton, model => model.ReplayIntroCutsceneClicked);
        OnClick(_dismissButton, model => model.DismissClicked);
        OnClick(_backgroundButton, model => model.DismissClicked);
        Keep(_settingsService.ObserveSettingsScreenModel().Subscribe(model => Model = model));
    }

    protected override void OnModelChanged()
    {
        if (!ShowOrHide()) return;
        ShowVolume(Model.AudioVolume, _audioVolumeSlider, _audioVolumeText);
        ShowVolume(Model.MusicVolume, _musicVolumeSlider, _musicVolumeText);
        ShowVolume(Model.EffectsVolume, _effectsVolumeSlider, _effectsVolumeText);
        // Set silently, like the sliders, so that showing a model is not taken for a change by the
        // player and sent back to the service.
        _vibrationToggle?.SetSilently(Model.VibrationEnabled);
        _batterySaverToggle.SetSilently(Model.BatterySaverEnabled);
        _replayIntroCutsceneButton.Object.Active = Model.CanReplayIntroCutscene;
    }

    /// <summary>
    /// Rounds up, so a faint volume does not read as silence: 0.004 gives 0.4, less the rounding
    /// 0.399, and shows 1%. A volume of 0 still shows 0%.
    /// </summary>
    private static void ShowVolume(float volume, Slider slider, Label text)
    {
        // Without it the ceiling would turn 0.15 into 16%. With it 14.999 is rounded up to 15.
        const float Rounding = 0.001f; // 0.15 times 100 is a little more than 15
        slider.SetSilently(volume);
        text.Text = $"{(int)MathF.Ceiling(volume * 100 - Rounding)}%";
    }

    /// <summary>
    /// Works for sliders and toggles alike through the value's type. The action is picked when a
    /// change comes, not when it is wired, so it belongs to the model shown then. A change without
    /// a model, or with no action in it, is dropped.
    /// </summary>
    private void OnChange<TValue>(Observable<TValue> changes, Func<SettingsScreenModel, Action<TValue>?> action)
    {
        Keep(changes.Subscribe(value =>
        {
            if (Model != null) action(Model)?.Invoke(value);
        }));
    }
}
