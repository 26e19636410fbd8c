using Engine.Content;

namespace Talvik.Haptics;

public sealed class AndroidVibrationData
{
    public AndroidVibrationType VibrationType;

    /// <summary>The steps of a waveform. Of a single pulse the first counts, and effects that are ready need none.</summary>
    public AndroidVibrationSetting[] VibrationSettings = [];
}

public sealed class AndroidVibrationSetting
{
    /// <summary>Length of the vibration in seconds.</summary>
    [Authored(Min = 0, Max = 30)] public float Duration;

    [Authored(Min = 1, Max = 255)] public int Amplitude = 1;
}
