/*
 * Carries one snapshot of the settings together with the callbacks by which the screen answers.
 * SettingsService builds a new one when a value changes, so writing to a field here changes no
 * setting; the callbacks do.
 */
namespace Talvik.Settings;

public sealed class SettingsScreenModel
{
    public float AudioVolume;
    public float MusicVolume;
    public float EffectsVolume;
    public bool VibrationEnabled;
    public bool BatterySaverEnabled;
    public bool CanReplayIntroCutscene;
    public Action<float>? AudioVolumeChanged;
    public Action<float>? MusicVolumeChanged;
    public Action<float>? EffectsVolumeChanged;
    public Action<bool>? VibrationEnabledChanged;
    public Action<bool>? BatterySaverEnabledChanged;
    public Action? PrivacyClicked;
    public Action? TermsClicked;
    public Action? CreditsClicked;
    public Action? ReplayIntroCutsceneClicked;
    public Action? DismissClicked;
}
