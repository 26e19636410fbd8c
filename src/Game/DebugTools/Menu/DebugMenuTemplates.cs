using Engine.Content;
using Engine.Ui;

namespace Talvik.DebugTools.Menu;

/// <summary>The pieces from which the debug menu is built.</summary>
public sealed class DebugMenuTemplates : Asset
{
    [Authored(Required = true)] public Canvas Canvas = null!;
    [Authored(Required = true)] public DebugUIPanelBehaviour Panel = null!;
    [Authored(Required = true)] public DebugUIButtonBehaviour Button = null!;
    [Authored(Required = true)] public DebugUIButtonBehaviour RootButton = null!;
    [Authored(Required = true)] public DebugUILabelBehaviour Label = null!;
    [Authored(Required = true)] public DebugUISliderBehaviour Slider = null!;
    [Authored(Required = true)] public DebugUIDropdownBehaviour Dropdown = null!;
    [Authored(Required = true)] public DebugUIToggleBehaviour Toggle = null!;
    [Authored(Required = true)] public DebugUIInputFieldBehaviour InputField = null!;

    /// <summary>A row with a label, to which the control is added.</summary>
    [Authored(Required = true)] public ProxySelectable HorizontalLayout = null!;
}
