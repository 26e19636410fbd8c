namespace Talvik.Settings;

public sealed class SettingsSaveData
{
    public float AudioVolume;
    public float MusicVolume;
    public float EffectsVolume;
    public bool VibrationEnabled;
    public bool AutoPlayActive;

    /// <summary>Always written; only old files lack it.</summary>
    public float? GameSpeed;
    public bool BatterySaverEnabled;
}
