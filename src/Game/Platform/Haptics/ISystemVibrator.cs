namespace Talvik.Haptics;

/// <summary>The vibrator of the device, as its system offers it.</summary>
public interface ISystemVibrator
{
    int ApiVersion { get; }

    void Vibrate(long milliseconds);

    /// <param name="pattern">Milliseconds of pause and pulse in turn.</param>
    /// <param name="repeat">Where the pattern begins again; -1 for never.</param>
    void Vibrate(long[] pattern, int repeat);

    /// <param name="factory">What makes the effect of the arguments.</param>
    void VibrateWithEffect(string factory, object[] arguments);
}
