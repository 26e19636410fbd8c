using Engine.Content;

namespace Talvik.Haptics;

/// <summary>Carried along for a system that the game doesn't run on yet.</summary>
public sealed class IOSVibrationData
{
    public IOSVibrationType VibrationType;
    public IOSTapVibartionSetting IOSTapVibartionSetting = new();
    public IOSPatternVibrationSetting[] IOSPatternVibrationSettings = [];
}

public enum IOSVibrationType
{
    TapVibrate,
    Pattern,
}

public class IOSTapVibartionSetting
{
    [Authored(Min = 0.1, Max = 1)] public float Intensity = 0.1f;
    [Authored(Min = 0.1, Max = 1)] public float Sharpness = 0.1f;
}

public sealed class IOSPatternVibrationSetting : IOSTapVibartionSetting
{
    /// <summary>Length of the vibration in seconds.</summary>
    [Authored(Min = 0, Max = 30)] public float Duration;
}
