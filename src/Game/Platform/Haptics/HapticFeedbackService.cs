/*
 * Turns authored vibration data into calls on an AndroidVibrator. DefaultVibrate and Vibrate both
 * end in AndroidVibrate, which drops the request while vibration is switched off and otherwise
 * chooses the call by type. The switch starts on, is kept only in memory here, and tells its
 * observers when ToggleVibration changes it.
 */
using Engine.Streams;
using R3;

namespace Talvik.Haptics;

/// <summary>Lets the device vibrate, if the player wants it to.</summary>
public sealed class HapticFeedbackService(VibrationDefinition defaultVibration, ISystemVibrator system) : IDisposable
{
    private readonly AndroidVibrator _androidVibrator = new(system);
    private readonly CurrentValue<bool> _vibrationEnabled = new(true);

    public bool VibrationEnabled => _vibrationEnabled.Value;
    public int ApiVersion => _androidVibrator.ApiVersion;

    public Observable<bool> ObserveVibrationEnabled() => _vibrationEnabled;

    public void ToggleVibration(bool enabled) => _vibrationEnabled.Value = enabled;

    public void DefaultVibrate() => Vibrate(defaultVibration);

    public void Vibrate(VibrationDefinition definition) => AndroidVibrate(definition.AndroidVibrationData);

    public void AndroidVibrate(AndroidVibrationData data)
    {
        if (!VibrationEnabled) return;
        var steps = data.VibrationSettings;
        switch (data.VibrationType)
        {
            case AndroidVibrationType.Click or AndroidVibrationType.DoubleClick:
            case AndroidVibrationType.Tick or AndroidVibrationType.HeavyClick:
                _androidVibrator.PlayPredefined((int)data.VibrationType);
                break;
            // Without steps the guard fails and nothing plays, so steps[0] exists wherever it is
            // read.
            case AndroidVibrationType.OneShot when steps.Length > 0:
                _androidVibrator.PlayOneShot(Milliseconds(steps[0]), steps[0].Amplitude);
                break;
            case AndroidVibrationType.Waveform when steps.Length > 0:
                // Both arrays are made from the same steps, so they are equally long and match
                // index by index.
                _androidVibrator.PlayWaveForm([.. steps.Select(Milliseconds)], [.. steps.Select(step => step.Amplitude)]);
                break;
        }
    }

    /// <summary>Nothing yet: the game doesn't run there.</summary>
    public void IOSVibrate(IOSVibrationData data)
    {
    }

    public void Dispose()
    {
    }

    /// <summary>
    /// The cast cuts off fractions: 0.25 seconds give 250, and 0.0005 give 0.
    /// </summary>
    private static long Milliseconds(AndroidVibrationSetting step) => (long)(step.Duration * 1000);
}
