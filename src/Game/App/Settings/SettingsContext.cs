namespace Talvik.Settings;

/// <summary>From where the settings were opened.</summary>
public sealed record SettingsContext(bool CanReplayIntroCutscene);
