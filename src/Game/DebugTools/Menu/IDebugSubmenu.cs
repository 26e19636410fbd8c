namespace Talvik.DebugTools.Menu;

/// <summary>A page of the debug menu.</summary>
public interface IDebugSubmenu
{
    /// <summary>The page's title, and the text of the button that opens it.</summary>
    string PanelName { get; }

    void CreateLayout(DebugMenu debugMenu, int panelId);
    void Destroy();
}
