/*
 * Adds a dropdown of vibration kinds to a panel and rebuilds the rows beneath it on each choice.
 * One id list holds the rows that depend on the kind, the other those that edit steps, so the
 * pattern length can change without touching the buttons. The buttons read the steps when pressed,
 * so they play the values held at that moment.
 */
using Talvik.DebugTools.Menu;
using Talvik.Haptics;

namespace Talvik.DebugTools.Pages;

/// <summary>The rows of the haptics page that change with the chosen kind of vibration.</summary>
public sealed class DebugAndroidHapticFeedback
{
    /// <summary>
    /// Enum.GetValues and Enum.GetNames use the same order, so a dropdown index finds its type
    /// here.
    /// </summary>
    private static readonly AndroidVibrationType[] EffectTypes = Enum.GetValues<AndroidVibrationType>();

    private readonly List<int> _effectTypeDynamicElements = [];
    private readonly List<int> _vibrationSettingDynamicElements = [];
    private readonly List<AndroidVibrationSetting> _vibrationSettings = [];
    private readonly DebugMenu _debugMenu;
    private readonly HapticFeedbackService _hapticFeedbackService;
    private readonly int _panelId;

    public DebugAndroidHapticFeedback(DebugMenu menu, HapticFeedbackService service, int panelId)
    {
        (_debugMenu, _hapticFeedbackService, _panelId) = (menu, service, panelId);
        menu.AddDropdown(panelId, 0, Enum.GetNames<AndroidVibrationType>(), (_, index) => SetupFieldsForEffectType(index), this,
            "Effect Type");
        // Draws the rows for index 0, the entry the dropdown starts on.
        SetupFieldsForEffectType(0);
    }

    public void SetupFieldsForEffectType(int index)
    {
        var type = EffectTypes[index];
        Remove(_effectTypeDynamicElements);
        AddVibrateButton("Vibrate", type, step => step);
        if (type == AndroidVibrationType.Waveform)
        {
            // Copies only the duration, so the amplitude stays at its type's default.
            AddVibrateButton("Vibrate No Amp", type, step => new AndroidVibrationSetting { Duration = step.Duration });
            _effectTypeDynamicElements.Add(_debugMenu.AddSlider(_panelId, 1, 1, 4, 0, (_, count) => SetSteps((int)count), this,
                "Pattern Length"));
        }
        // One-shot and waveform start with one step. Other kinds get none, which also removes the
        // step rows of the previous kind.
        SetSteps(type is AndroidVibrationType.OneShot or AndroidVibrationType.Waveform ? 1 : 0);
    }

    public void AddVibrationSettingFields()
    {
        var step = new AndroidVibrationSetting { Duration = 1 };
        _vibrationSettings.Add(step);
        _vibrationSettingDynamicElements.AddRange(
            _debugMenu.AddLabel(_panelId, "", this, "Vibration Setting:", 100),
            _debugMenu.AddSlider(_panelId, 0.1f, 0.1f, 5, 2, (_, seconds) => step.Duration = seconds, this),
            _debugMenu.AddSlider(_panelId, 0, 0, 255, 0, (_, amplitude) => step.Amplitude = (int)amplitude, this));
    }

    private void AddVibrateButton(string text, AndroidVibrationType type, Func<AndroidVibrationSetting, AndroidVibrationSetting> played) =>
        _effectTypeDynamicElements.Add(_debugMenu.AddButton(_panelId, text, true, _ => _hapticFeedbackService.AndroidVibrate(
            new AndroidVibrationData { VibrationType = type, VibrationSettings = [.. _vibrationSettings.Select(played)] }), this));

    private void SetSteps(int count)
    {
        // Changing the length discards the edited steps: going from 2 to 3 makes three new ones.
        Remove(_vibrationSettingDynamicElements);
        _vibrationSettings.Clear();
        for (int i = 0; i < count; i++) AddVibrationSettingFields();
    }

    private void Remove(List<int> rows)
    {
        rows.ForEach(_debugMenu.RemoveElement);
        // Forgets the ids, or the next call would remove the same rows again.
        rows.Clear();
    }
}
