namespace Talvik.Time;

public sealed class PauseMenuModel
{
    /// <summary>False during a lesson, which cannot be given up.</summary>
    public bool CanQuit;

    /// <summary>The player closes the game, and quitting ends it.</summary>
    public bool IsClosing;
    public Action? ResumeClicked;
    public Action? SettingsClicked;
    public Action? QuitClicked;
}
