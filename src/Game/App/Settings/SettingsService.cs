/*
 * Keeps volumes, auto-play and game speed in observable values, while vibration and the battery
 * saver live in services of their own and are passed on here. Two nullable values drive the
 * settings and credits screens: a value makes the observed model appear, null takes it away. Input
 * returns through the model's callbacks, changes the setting at once and thereby yields a new
 * model. Closing the settings asks for a save, and LoadSaveData puts back stored values or
 * defaults.
 */
using Engine.Injection;
using Engine.Loop;
using Engine.Sound.Mixing;
using Engine.Streams;
using R3;
using Talvik.Animatics;
using Talvik.Credits;
using Talvik.Haptics;
using Talvik.Quality;
using Talvik.Saves;
using Talvik.Scenes;

namespace Talvik.Settings;

/// <summary>
/// What the player has set: it acts at once and is kept with the save. Also opens the screen on which it is set, and the credits.
/// </summary>
/// <param name="animatic">The intro, if the game has one.</param>
public sealed class SettingsService(Mixer mixer, string privacyUrl, string termsUrl, string hubScene, AnimaticConfig? animatic = null)
    : ISaveHandler, IDisposable
{
    [Inject] private readonly HapticFeedbackService _hapticFeedbackService = null!;
    [Inject] private readonly SaveService _saveService = null!;
    [Inject] private readonly AnimaticService _animaticService = null!;
    [Inject] private readonly SceneLoaderService _sceneLoaderService = null!;
    [Inject] private readonly QualityService _qualityService = null!;
    [Inject] private readonly HostProgram _program = null!;

    /// <summary>
    /// Each takes the gain that the mixer has at construction as its full volume, so the mixer must
    /// still be at its mixed levels then. Later values scale that gain: 0.5 with a full gain of 1
    /// sets 0.50005, since a small lowest gain is kept.
    /// </summary>
    private readonly VolumeSetting _audioVolume = new(mixer, "AudioVolume"), _musicVolume = new(mixer, "MusicVolume"),
        _effectsVolume = new(mixer, "EffectsVolume");
    private readonly CurrentValue<bool> _autoPlayActive = new(false);
    private readonly CurrentValue<float> _gameSpeed = new(1);
    /// <summary>
    /// Null lets _gameSpeed count. With 2 chosen and 1 forced, ObserveGameSpeed gives 1, and
    /// IsHurried is false unless auto-play is on.
    /// </summary>
    private readonly CurrentValue<float?> _gameSpeedOverride = new(null);
    private readonly CurrentValue<SettingsContext?> _settingsScreenContext = new(null);
    private readonly CurrentValue<string?> _creditsTitle = new(null);
    /// <summary>
    /// One slot per screen: showing a screen again replaces the callback of the earlier call.
    /// </summary>
    private Action? _settingsCallback, _creditsCallback;

    public bool IsAutoPlayActive => _autoPlayActive.Value;
    public Observable<bool> ObserveAutoPlayActive() => _autoPlayActive;

    public void SetAutoPlayActive(bool active) => _autoPlayActive.Value = active;

    /// <summary>The speed of fights that the player has chosen.</summary>
    public Observable<float> ObserveBaseGameSpeed() => _gameSpeed;

    /// <summary>The speed in force.</summary>
    public Observable<float> ObserveGameSpeed() => _gameSpeed.CombineLatest(_gameSpeedOverride, (chosen, forced) => forced ?? chosen);

    public void SetGameSpeed(float speed) => _gameSpeed.Value = speed;

    /// <summary>The player lets the game play by itself or has it run faster: great moments take less time then.</summary>
    public bool IsHurried => IsAutoPlayActive || (_gameSpeedOverride.Value ?? _gameSpeed.Value) > 1;

    /// <summary>Overrides the game speed for testers until it is set to none. It is not saved.</summary>
    public void SetGameSpeedOverride(float? speed) => _gameSpeedOverride.Value = speed;

    /// <param name="callback">Called when the player closes the screen.</param>
    public void ShowSettingsScreen(bool canReplayIntroCutscene, Action? callback)
    {
        // Stored before the context is set, because that publishes the model, whose DismissClicked
        // leads to this callback.
        _settingsCallback = callback;
        _settingsScreenContext.Value = new SettingsContext(canReplayIntroCutscene && animatic != null);
    }

    /// <param name="callback">Called when the player closes the screen.</param>
    public void ShowCreditsScreen(Action? callback, string title = "Credits")
    {
        _creditsCallback = callback;
        _creditsTitle.Value = title;
    }

    /// <summary>
    /// Gives nothing until all six sources have a value, then a new model for each change while a
    /// context is set, and null otherwise. Moving a volume thus writes to the setting, which
    /// reaches the mixer and comes back as a fresh model. The callbacks hold the context they were
    /// built with, so the credits can return to the same screen.
    /// </summary>
    public Observable<SettingsScreenModel?> ObserveSettingsScreenModel() => Observable.CombineLatest(_settingsScreenContext,
        _audioVolume.Observe, _musicVolume.Observe, _effectsVolume.Observe, _hapticFeedbackService.ObserveVibrationEnabled(),
        _qualityService.ObserveBatterySaverEnabled(),
        (context, audio, music, effects, vibration, batterySaver) => context == null ? null : new SettingsScreenModel
        {
            AudioVolume = audio,
            MusicVolume = music,
            EffectsVolume = effects,
            VibrationEnabled = vibration,
            BatterySaverEnabled = batterySaver,
            CanReplayIntroCutscene = context.CanReplayIntroCutscene,
            AudioVolumeChanged = volume => _audioVolume.Value = volume,
            MusicVolumeChanged = volume => _musicVolume.Value = volume,
            EffectsVolumeChanged = volume => _effectsVolume.Value = volume,
            VibrationEnabledChanged = _hapticFeedbackService.ToggleVibration,
            BatterySaverEnabledChanged = _qualityService.ToggleBatterySaver,
            PrivacyClicked = () => _program.OpenPage(privacyUrl),
            TermsClicked = () => _program.OpenPage(termsUrl),
            CreditsClicked = () => ShowCredits(context),
            ReplayIntroCutsceneClicked = ReplayIntro,
            DismissClicked = CloseSettings,
        });

    public Observable<CreditsScreenModel?> ObserveCreditsScreenModel() =>
        _creditsTitle.Select(title => title == null ? null : new CreditsScreenModel(title, CloseCredits));

    /// <summary>
    /// Stores the chosen speed, not the one in force, so a tester's override never reaches the
    /// save.
    /// </summary>
    public void GetSaveData(SaveData saveData) => saveData.Settings = new SettingsSaveData
    {
        AudioVolume = _audioVolume.Value,
        MusicVolume = _musicVolume.Value,
        EffectsVolume = _effectsVolume.Value,
        VibrationEnabled = _hapticFeedbackService.VibrationEnabled,
        AutoPlayActive = _autoPlayActive.Value,
        GameSpeed = _gameSpeed.Value,
        BatterySaverEnabled = _qualityService.BatterySaverEnabled,
    };

    /// <summary>
    /// Without a save, or without settings in it, volumes and speed become 1, vibration goes on,
    /// and auto-play and the battery saver go off. Everything is applied before the method returns.
    /// </summary>
    public Observable<Unit> LoadSaveData(SaveData? saveData)
    {
        var stored = saveData?.Settings;
        _audioVolume.Value = stored?.AudioVolume ?? 1;
        _musicVolume.Value = stored?.MusicVolume ?? 1;
        _effectsVolume.Value = stored?.EffectsVolume ?? 1;
        _hapticFeedbackService.ToggleVibration(stored?.VibrationEnabled ?? true);
        _autoPlayActive.Value = stored?.AutoPlayActive ?? false;
        // A missing speed, 0 or -2 fails the pattern and gives 1; 1.5 passes and is kept.
        _gameSpeed.Value = stored?.GameSpeed is > 0 and var speed ? speed : 1; // nobody could tell why a fight stands still
        _qualityService.ToggleBatterySaver(stored?.BatterySaverEnabled ?? false);
        return Observable.Return(Unit.Default);
    }

    /// <summary>
    /// Ends the subscriptions that carry volumes to the mixer; values set afterwards no longer
    /// change the sound.
    /// </summary>
    public void Dispose()
    {
        _audioVolume.Dispose();
        _musicVolume.Dispose();
        _effectsVolume.Dispose();
    }

    /// <summary>
    /// The screen goes first and the caller is told last, so whatever it opens next finds the
    /// settings closed and the save already requested.
    /// </summary>
    private void CloseSettings()
    {
        _settingsScreenContext.Value = null;
        _saveService.Save();
        _settingsCallback?.Invoke();
    }

    /// <summary>
    /// Hides the settings without CloseSettings, so nothing is saved and _settingsCallback is kept
    /// for the real closing. Leaving the credits sets the same context again, which brings the
    /// screen back with the same replay choice.
    /// </summary>
    private void ShowCredits(SettingsContext context)
    {
        _settingsScreenContext.Value = null;
        ShowCreditsScreen(() => _settingsScreenContext.Value = context);
    }

    /// <summary>
    /// The title is cleared before the callback runs, so settings that reopen there do not overlap
    /// with the credits.
    /// </summary>
    private void CloseCredits()
    {
        _creditsTitle.Value = null;
        _creditsCallback?.Invoke();
    }

    /// <summary>
    /// Relies on the screen offering the replay just when CanReplayIntroCutscene is true, which
    /// ShowSettingsScreen permits only with an animatic. The change to hubScene is handed over as
    /// the animatic's callback.
    /// </summary>
    private void ReplayIntro() => _animaticService.ShowAnimatic(animatic!,
        () => _sceneLoaderService.ChangeGameEnvironmentScene(hubScene, persistState: true));
}
