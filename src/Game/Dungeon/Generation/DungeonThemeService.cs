namespace Talvik.Generation;

// STAND-IN: which side paths the player has seen and explored
public sealed class DungeonThemeService
{
    public ThemeState GetThemeState(DungeonTheme? theme) => default;
    public bool MarkThemeAsExplored(DungeonTheme theme, bool updateSave) => false;
}

public readonly record struct ThemeState(bool Seen, bool Explored);
