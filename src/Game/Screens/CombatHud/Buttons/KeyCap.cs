using Engine.Content;
using Engine.Input;
using Engine.Objects;
using Engine.Ui;

namespace Talvik.Screens.CombatHud;

/// <summary>Tells which key does the same as a press on the widget around it.</summary>
public sealed class KeyCap : Behaviour
{
    [Authored(Required = true)] private Label _text = null!;

    /// <summary>Makes a press on the widget press the key.</summary>
    /// <param name="controlPath">Such as "&lt;Keyboard&gt;/q".</param>
    public static void Bind(SceneObject widget, string controlPath)
    {
        widget.Add<OnScreenControl>().ControlPath = controlPath;
        if (widget.GetBelow<KeyCap>(withInactive: true) is not { } cap) return;
        cap._text.Text = ControlPaths.NameOf(controlPath);
        cap.Object.Active = true;
    }
}
