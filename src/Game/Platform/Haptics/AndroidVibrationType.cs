namespace Talvik.Haptics;

/// <summary>The first four are effects that the system has ready, under these numbers.</summary>
public enum AndroidVibrationType
{
    Click = 0,
    DoubleClick = 1,
    Tick = 2,
    HeavyClick = 5,
    OneShot = 6,
    Waveform = 7,
}
