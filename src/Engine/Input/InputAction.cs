using Engine.Streams;

namespace Engine.Input;

public enum ActionKind
{
    /// <summary>Pressed or not. One that was held already when the action was enabled has to be let go first.</summary>
    Button,
    /// <summary>Anything but zero is performed anew with each change.</summary>
    Value,
}

/// <summary>What the player means by pressing or moving one of several controls. It begins disabled.</summary>
public sealed class InputAction : IDisposable
{
    private readonly InputControl[] _controls;
    private bool _enabled, _waitsForRelease;

    public InputAction(string name, ActionKind kind, params ReadOnlySpan<string> paths)
    {
        Name = name;
        Kind = kind;
        var input = GameInput.Current;
        _controls = new InputControl[paths.Length];
        for (int i = 0; i < paths.Length; i++) _controls[i] = input.Find(paths[i]);
    }

    public InputAction(string name, params ReadOnlySpan<string> paths) : this(name, ActionKind.Button, paths) { }

    public string Name { get; }
    public ActionKind Kind { get; }

    /// <summary>Each carries the action itself.</summary>
    public Event<InputAction> Started { get; } = new();
    public Event<InputAction> Performed { get; } = new();
    public Event<InputAction> Cancelled { get; } = new();

    /// <summary>Between started and cancelled.</summary>
    public bool InProgress => Value != Vector2.Zero;

    /// <summary>The value of the control that is pushed furthest; zero while the action is disabled.</summary>
    public Vector2 Value { get; private set; }

    public bool Enabled
    {
        get => _enabled;
        set
        {
            if (_enabled == value) return;
            _enabled = value;
            foreach (var control in _controls) control.Actions = value ? control.Actions.Add(this) : control.Actions.Remove(this);
            _waitsForRelease = value && Kind == ActionKind.Button && Read() != Vector2.Zero;
            Follow();
        }
    }

    public void Dispose() => Enabled = false;

    internal void Follow()
    {
        var value = _enabled ? Read() : Vector2.Zero;
        if (_waitsForRelease)
        {
            _waitsForRelease = value != Vector2.Zero;
            return;
        }
        if (value == Value) return;
        bool begins = !InProgress;
        Value = value;
        if (value == Vector2.Zero)
        {
            Cancelled.Publish(this);
            return;
        }
        if (begins) Started.Publish(this);
        if (Value == value) Performed.Publish(this); // a listener may have switched the action off
    }

    private Vector2 Read()
    {
        var value = Vector2.Zero;
        foreach (var control in _controls)
            if (control.Value.LengthSquared() > value.LengthSquared()) value = control.Value;
        return Kind == ActionKind.Value ? value : value.X >= 0.5f ? Vector2.UnitX : Vector2.Zero;
    }
}
