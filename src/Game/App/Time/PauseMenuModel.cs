namespace Talvik.Time;

public sealed class PauseMenuModel
{
    /// <summary>False during a lesson, which cannot be given up.</summary>
    public bool CanQuit;
    public Action? ResumeClicked;
    public Action? SettingsClicked;
    public Action? QuitClicked;
}
