using System.Collections.Immutable;

namespace Engine.Input;

/// <summary>Something that can be pressed or moved. A key and the buttons on the screen that stand for it are one control.</summary>
internal sealed class InputControl
{
    private readonly List<(object Source, Vector2 Value)> _others = [];
    private Vector2 _device;

    /// <summary>What is pushed furthest counts. A plain button is 1 or 0 in x, a wheel tells its notches there.</summary>
    public Vector2 Value { get; private set; }
    public bool Pressed => Value.X >= 0.5f;

    /// <summary>The actions that are told of every change of this control. One that leaves meanwhile keeps no other from it.</summary>
    public ImmutableArray<InputAction> Actions { get; set; } = [];

    public void SetDevice(Vector2 value)
    {
        _device = value;
        Update();
    }

    public void Set(object source, Vector2 value)
    {
        _others.RemoveAll(other => other.Source == source);
        if (value != Vector2.Zero) _others.Add((source, value));
        Update();
    }

    private void Update()
    {
        var value = _device;
        foreach (var other in _others)
            if (other.Value.LengthSquared() > value.LengthSquared()) value = other.Value;
        if (value == Value) return;
        Value = value;
        foreach (var action in Actions) action.Follow();
    }
}
