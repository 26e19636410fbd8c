namespace Talvik.Settings;

/// <summary>What the settings screen may offer, depending on where it was opened.</summary>
public sealed record SettingsContext(bool CanReplayIntroCutscene);
