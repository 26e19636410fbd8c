using Engine.Content;
using Engine.Ui;
using Engine.Values;

namespace Talvik.DebugTools.Menu;

public sealed class DebugUILabelBehaviour : UiBehaviour
{
    [Authored(Required = true)] private Label _text = null!;

    /// <summary>Pixels of type for each unit of the font size that a page asks for.</summary>
    [Authored] private float _typeScale = 1;

    public string Text { set => _text.Text = value; }
    public float FontSize { set => _text.FontSize = value * _typeScale; }
    public Colour Color { set => _text.Colour = value; }
    public bool RaycastTarget { set => _text.TakesPointer = value; }
}
