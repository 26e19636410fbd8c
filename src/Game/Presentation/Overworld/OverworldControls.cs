/*
 * Binds the pointer, two touches and the wheel to named actions that are switched on and off
 * together. Callers either subscribe to an action's own phases or register an IPanZoomActions,
 * which AddCallbacks ties to the actions through one combined subscription per listener. That
 * subscription is kept in _callbacks until RemoveCallbacks, SetCallbacks or Dispose ends it.
 */
using Engine.Input;
using R3;

namespace Talvik.Presentation.Overworld;

/// <summary>The input actions by which the courtyard is clicked, dragged and zoomed. The mouse is the first touch.</summary>
public sealed class OverworldControls : IDisposable
{
    private const string First = "<Touchscreen>/touch0/", Second = "<Touchscreen>/touch1/";

    private readonly Dictionary<IPanZoomActions, IDisposable> _callbacks = [];

    public InputAction TouchPosition1 { get; } = new("TouchPosition1", ActionKind.Value, ControlPaths.PointerPosition, First + "position");
    public InputAction TouchPosition2 { get; } = new("TouchPosition2", ActionKind.Value, Second + "position");
    public InputAction TouchContact1 { get; } = new("TouchContact1", ControlPaths.PointerButton, First + "press");
    public InputAction TouchContact2 { get; } = new("TouchContact2", Second + "press");
    public InputAction MouseScroll { get; } = new("MouseScroll", ActionKind.Value, ControlPaths.Scroll);
    public InputAction PanningDelta { get; } = new("PanningDelta", ActionKind.Value, ControlPaths.PointerDelta, First + "delta");

    /// <summary>
    /// An action missing here is skipped by FindAction, Enable and Disable. AddCallbacks names the
    /// actions itself and has to be extended separately.
    /// </summary>
    private InputAction[] Actions => [TouchPosition1, TouchPosition2, TouchContact1, TouchContact2, MouseScroll, PanningDelta];

    public InputAction? FindAction(string name) => Array.Find(Actions, action => action.Name == name);

    public void Enable() => Array.ForEach(Actions, static action => action.Enabled = true);

    public void Disable() => Array.ForEach(Actions, static action => action.Enabled = false);

    /// <summary>A listener that is already there is not added again.</summary>
    public void AddCallbacks(IPanZoomActions listener)
    {
        // A second subscription would call the listener twice per phase, and its entry would
        // replace the first one, which nobody could then dispose.
        if (_callbacks.ContainsKey(listener)) return;
        _callbacks[listener] = Disposable.Combine(
            Listen(TouchPosition1, listener.OnTouchPosition1), Listen(TouchPosition2, listener.OnTouchPosition2),
            Listen(TouchContact1, listener.OnTouchContact1), Listen(TouchContact2, listener.OnTouchContact2),
            Listen(MouseScroll, listener.OnMouseScroll), Listen(PanningDelta, listener.OnPanningDelta));

        static IDisposable Listen(InputAction action, Action<InputAction> callback) =>
            Observable.Merge(action.Started, action.Performed, action.Cancelled).Subscribe(callback);
    }

    public void RemoveCallbacks(IPanZoomActions listener)
    {
        if (_callbacks.Remove(listener, out var subscriptions)) subscriptions.Dispose();
    }

    /// <summary>Replaces all listeners by this one, or by none.</summary>
    public void SetCallbacks(IPanZoomActions? listener)
    {
        // RemoveCallbacks takes entries out of the dictionary, so the loop walks a copy of its
        // keys.
        foreach (var known in _callbacks.Keys.ToList()) RemoveCallbacks(known);
        if (listener != null) AddCallbacks(listener);
    }

    public void Dispose()
    {
        // Listeners go first, so that releases caused by disabling no longer reach them.
        SetCallbacks(null);
        Disable();
    }
}
