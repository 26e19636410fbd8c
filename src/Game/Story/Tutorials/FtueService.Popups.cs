namespace Talvik.Tutorials;

// STAND-IN: the popup that says that there is nothing here yet
public sealed partial class FtueService
{
    public void ShowEndGamePopup(Action? callback = null) => callback?.Invoke();
}
