using Engine.Content;

namespace Engine.Ui;

/// <summary>A key that clicks the control on its object, as long as the pointer could.</summary>
public sealed class Shortcut : UiBehaviour
{
    /// <summary>The key that presses this control, such as "&lt;Keyboard&gt;/escape".</summary>
    [Authored(Names = NameKind.Control)] private string _controlPath = "";

    public string ControlPath => _controlPath;

    protected internal override void OnEnabled() => GameUi.Current.Keys.Add(this);

    protected internal override void OnDisabled() => GameUi.Current.Keys.Remove(this);
}
