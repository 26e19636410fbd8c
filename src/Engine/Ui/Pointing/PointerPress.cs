using Engine.Objects;

namespace Engine.Ui;

/// <summary>A press of the pointer, from down to up. The same one is handed on all the time: keep its values, not itself.</summary>
public sealed class PointerPress
{
    /// <summary>What lay under the pointer when it went down.</summary>
    public SceneObject Target { get; internal set; } = null!;

    /// <summary>Where it went down, in pixels.</summary>
    public Vector2 PressPosition { get; internal set; }

    /// <summary>Where it is now.</summary>
    public Vector2 Position { get; internal set; }

    /// <summary>The way since the last event.</summary>
    public Vector2 Delta { get; internal set; }
}
