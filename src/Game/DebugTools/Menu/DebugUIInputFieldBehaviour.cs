/*
 * Wraps a text input for the debug menu: text and placeholder pass straight through, and its
 * change stream goes to the base class, where Handle attaches the one handler.
 */
using Engine.Content;
using Engine.Ui;
using R3;

namespace Talvik.DebugTools.Menu;

public sealed class DebugUIInputFieldBehaviour : DebugUIControl<string>
{
    [Authored(Required = true)] private TextInput _inputField = null!;

    public TextInput InputField => _inputField;
    public string InputString { get => _inputField.Text; set => _inputField.Text = value; }
    public string PlaceholderText { set => _inputField.Placeholder = value; }

    protected override Observable<string> Changes => _inputField.Changed;
}
