using Engine.Content;
using Engine.Ui;

namespace Talvik.DebugTools.Menu;

/// <summary>A row with a label, which hands the keyboard's focus on to its control.</summary>
public sealed class ProxySelectable : Control
{
    [Authored(Required = true)] private Label _label = null!;

    private bool _targetHadFocus;

    public Label Label => _label;
    public Control? ForwardToSelectable { get; set; }

    protected override void OnFrame()
    {
        // Focus that comes back from the control is on its way to the row before.
        if (IsFocused && !_targetHadFocus && ForwardToSelectable != null) GameUi.Current.SetFocus(ForwardToSelectable);
        if (!IsFocused) _targetHadFocus = ForwardToSelectable is { IsFocused: true };
    }
}
