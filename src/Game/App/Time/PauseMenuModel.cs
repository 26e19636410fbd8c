namespace Talvik.Time;

public sealed class PauseMenuModel
{
    /// <summary>A run can be given up, but no lesson.</summary>
    public bool CanQuit;
    public Action? ResumeClicked;
    public Action? SettingsClicked;
    public Action? QuitClicked;
}
