using Engine.Loop;

namespace Engine.Input;

/// <summary>The controls of the running game and how they stand. It changes only at the start of a frame.</summary>
public sealed class GameInput
{
    private readonly Dictionary<string, InputControl> _controls = new(StringComparer.OrdinalIgnoreCase);
    private readonly InputControl _position, _delta, _scroll, _scrollX, _scrollY;

    internal GameInput(GameLoop loop)
    {
        _position = Find(ControlPaths.PointerPosition);
        _delta = Find(ControlPaths.PointerDelta);
        _scroll = Find(ControlPaths.Scroll);
        _scrollX = Find(ControlPaths.Scroll + "/x");
        _scrollY = Find(ControlPaths.Scroll + "/y");
        loop.On(FramePhase.Input, Step);
    }

    public static GameInput Current => GameLoop.Current.Input;

    /// <summary>For the window, or a test that plays.</summary>
    public InputFeed Feed { get; } = new();

    /// <summary>Pixels from the bottom left.</summary>
    public Vector2 PointerPosition => _position.Value;

    /// <summary>Sees everything first. What it keeps to itself reaches no control.</summary>
    internal Func<InputEvent, bool>? First { get; set; }

    public bool IsPressed(string path) => Find(path).Pressed;

    /// <summary>Pushes a control in place of its device, such as a key by its button on the screen. Zero lets go.</summary>
    /// <param name="source">Who pushes; several may do so at once.</param>
    public void Push(string path, object source, Vector2 value) => Find(path).Set(source, value);

    internal InputControl Find(string path)
    {
        if (!_controls.TryGetValue(path, out var control)) _controls[path] = control = new InputControl();
        return control;
    }

    private void Step()
    {
        Vector2 before = _position.Value, scrolled = default;
        while (Feed.TryTake(out var next))
        {
            if (next.Kind == InputEventKind.Moved) _position.SetDevice(next.Value);
            if (First?.Invoke(next) == true) continue;
            if (next.Kind == InputEventKind.Scrolled) scrolled += next.Value;
            if (next.Kind is InputEventKind.Pressed or InputEventKind.Released)
                Find(next.Path).SetDevice(next.Kind == InputEventKind.Pressed ? Vector2.UnitX : Vector2.Zero);
        }
        _delta.SetDevice(_position.Value - before);
        _scroll.SetDevice(scrolled);
        _scrollX.SetDevice(new Vector2(scrolled.X, 0));
        _scrollY.SetDevice(new Vector2(scrolled.Y, 0));
    }
}
