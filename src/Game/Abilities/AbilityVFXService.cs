using Engine.Streams;
using R3;

namespace Talvik.Abilities;

/// <summary>Knows the looks that a showtime can have, and the one in force.</summary>
public sealed class AbilityVFXService(AbilityVFXSettings[] settings)
{
    private readonly CurrentValue<AbilityVFXSettings?> _vfxSettings = new(settings.FirstOrDefault());

    public Observable<AbilityVFXSettings?> VFXSettings => _vfxSettings;

    /// <summary>An unknown id changes nothing.</summary>
    public void ChangeSettings(string settingsID)
    {
        if (Array.Find(settings, known => known.ID == settingsID) is { } found) _vfxSettings.Value = found;
    }

    public string[] GetSettingsOptions() => [.. settings.Select(known => known.ID)];
}
