using Engine.Input;

namespace Talvik.Presentation.Overworld;

/// <summary>The input actions by which the courtyard is clicked, dragged and zoomed. The mouse is the first touch.</summary>
public sealed class OverworldControls : IDisposable
{
    public InputAction TouchPosition1 { get; } =
        new("TouchPosition1", ActionKind.Value, ControlPaths.PointerPosition, "<Touchscreen>/touch0/position");

    public InputAction TouchPosition2 { get; } = new("TouchPosition2", ActionKind.Value, "<Touchscreen>/touch1/position");
    public InputAction TouchContact1 { get; } = new("TouchContact1", ControlPaths.PointerButton, "<Touchscreen>/touch0/press");
    public InputAction TouchContact2 { get; } = new("TouchContact2", "<Touchscreen>/touch1/press");
    public InputAction MouseScroll { get; } = new("MouseScroll", ActionKind.Value, ControlPaths.Scroll);
    public InputAction PanningDelta { get; } = new("PanningDelta", ActionKind.Value, ControlPaths.PointerDelta, "<Touchscreen>/touch0/delta");

    public void Enable() => Switch(true);

    public void Disable() => Switch(false);

    public void Dispose() => Disable();

    private void Switch(bool enabled)
    {
        foreach (var action in (ReadOnlySpan<InputAction>)[TouchPosition1, TouchPosition2, TouchContact1, TouchContact2, MouseScroll, PanningDelta])
            action.Enabled = enabled;
    }
}
