using Engine.Content;
using Engine.Ui;
using R3;

namespace Talvik.DebugTools.Menu;

public sealed class DebugUIButtonBehaviour : DebugUIControl<Unit>
{
    [Authored(Required = true)] private Button _button = null!;
    [Authored] private Label? _text;

    public Button Button => _button;
    public bool Interactable { set => _button.Interactable = value; }
    public string Text { set => _text?.Text = value; }

    /// <summary>The panel that a click lays on top of the button's own.</summary>
    public int PushPanelId { get; set; } = DebugMenu.InvalidId;

    /// <summary>The panel that a click opens as a new stack.</summary>
    public int ShowPanelId { get; set; } = DebugMenu.InvalidId;

    protected override Observable<Unit> Changes => _button.Clicked;
}
