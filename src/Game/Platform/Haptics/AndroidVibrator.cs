/*
 * Chooses the call on the system's vibrator by its API version, which is read once at
 * construction. Below 26, pulses and waveforms go out as bare durations and their amplitudes are
 * dropped; ready effects need 29 and become one pulse of 400 ms below that. Newer systems get the
 * name of a factory and its arguments through PlayVibrationEffect.
 */
using Engine.Diagnostics;

namespace Talvik.Haptics;

/// <summary>Plays vibrations in whichever way the version of the system knows.</summary>
public sealed class AndroidVibrator(ISystemVibrator system)
{
    internal const int LegacyApi = 26, PredefinedVibrationsApi = 29;

    private const int LastPredefined = (int)AndroidVibrationType.HeavyClick, LegacyPredefinedMilliseconds = 400, Never = -1;

    public int ApiVersion { get; } = system.ApiVersion;

    public void PlayPredefined(int effectType)
    {
        // An effect of 5 still plays, while 6 or 7 is logged and dropped, whatever the version.
        if (effectType > LastPredefined) Log.Warning("Effect type outside of predefined effect range");
        else if (ApiVersion < PredefinedVibrationsApi) LegacyVibrate(LegacyPredefinedMilliseconds);
        else PlayVibrationEffect("createPredefined", effectType);
    }

    public void PlayOneShot(long durationMs, int amplitude)
    {
        if (ApiVersion < LegacyApi) LegacyVibrate(durationMs);
        else PlayVibrationEffect("createOneShot", durationMs, amplitude);
    }

    public void PlayWaveForm(long[] timingsMs, int[]? amplitudes)
    {
        // Null and empty amplitudes count alike: the effect is then made from the timings alone.
        if (ApiVersion < LegacyApi) LegacyVibrate(timingsMs);
        else if (amplitudes is { Length: > 0 }) PlayVibrationEffect("createWaveform", timingsMs, amplitudes, Never);
        else PlayVibrationEffect("createWaveform", timingsMs, Never);
    }

    public void LegacyVibrate(long milliseconds) => system.Vibrate(milliseconds);

    public void LegacyVibrate(long[] pattern) => system.Vibrate(pattern, Never);

    public void PlayVibrationEffect(string factory, params object[] arguments) => system.VibrateWithEffect(factory, arguments);
}
