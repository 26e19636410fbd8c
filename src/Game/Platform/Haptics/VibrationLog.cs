using Engine.Diagnostics;

namespace Talvik.Haptics;

/// <summary>What a desktop has for a vibrator: lines in the log, and every kind of vibration.</summary>
public sealed class VibrationLog : ISystemVibrator
{
    public int ApiVersion => AndroidVibrator.PredefinedVibrationsApi;

    public void Vibrate(long milliseconds) => Write(milliseconds);

    public void Vibrate(long[] pattern, int repeat) => Write(pattern, repeat);

    public void VibrateWithEffect(string factory, object[] arguments) => Write([factory, .. arguments]);

    private static void Write(params object[] parts) => Log.Info("Vibration: " + string.Join(' ', parts.Select(Describe)));

    private static object Describe(object part) => part is Array steps ? $"[{string.Join(", ", steps.Cast<object>())}]" : part;
}
