/*
 * Holds one vibration as data for both systems; an asset left at its defaults has Android type 0
 * and so plays Click.
 */
using Engine.Content;

namespace Talvik.Haptics;

/// <summary>A vibration, as each system wants it described.</summary>
public sealed class VibrationDefinition : Asset
{
    [Authored] private AndroidVibrationData _androidVibrationData = new();
    [Authored] private IOSVibrationData _iosVibrationData = new();

    public AndroidVibrationData AndroidVibrationData => _androidVibrationData;
    public IOSVibrationData IOSVibrationData => _iosVibrationData;
}
