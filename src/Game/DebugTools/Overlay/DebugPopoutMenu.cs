using Engine.Content;
using Engine.Objects;
using Engine.Ui;
using R3;

namespace Talvik.DebugTools.Overlay;

/// <summary>A button that shows and hides a block of debug controls.</summary>
public sealed class DebugPopoutMenu : Behaviour
{
    [Authored(Required = true)] private Button _toggleButton = null!;
    [Authored] private Label? _toggleText;
    [Authored] private SceneObject? _menuRoot;

    /// <summary>Whether the block is shown at first.</summary>
    [Authored] private bool _showMenu;

    public void ShowMenu(bool show)
    {
        _showMenu = show;
        _menuRoot?.Active = show;
        _toggleText?.Text = show ? "Hide Debug" : "Show Debug";
    }

    protected override void OnCreated()
    {
        Keep(_toggleButton.Clicked.Subscribe(_ => ShowMenu(!_showMenu)));
        ShowMenu(_showMenu);
    }
}
