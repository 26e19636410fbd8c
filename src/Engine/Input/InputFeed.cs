namespace Engine.Input;

/// <summary>
/// Takes in what the devices do, from the window or from a test. It is read at the start of the next frame, in this order,
/// so that a press counts even when it ends before.
/// </summary>
public sealed class InputFeed
{
    private readonly Queue<InputEvent> _events = new();
    private readonly List<string> _down = [];

    /// <param name="position">Pixels of the picture, from its bottom left.</param>
    public void MovePointer(Vector2 position) =>
        _events.Enqueue(new InputEvent(InputEventKind.Moved, ControlPaths.PointerPosition, position));

    /// <summary>A key or a button of the mouse, by the names in `ControlPaths`.</summary>
    /// <param name="isQuick">It follows another at the same place at once, as in a double click.</param>
    public void Press(string path, bool isQuick = false)
    {
        if (_down.Contains(path)) return;
        _down.Add(path);
        _events.Enqueue(new InputEvent(InputEventKind.Pressed, path, IsQuick: isQuick));
    }

    public void Release(string path)
    {
        if (_down.Remove(path)) _events.Enqueue(new InputEvent(InputEventKind.Released, path));
    }

    /// <summary>A key that is held long enough acts again in texts.</summary>
    public void Repeat(string path) => _events.Enqueue(new InputEvent(InputEventKind.Repeated, path));

    /// <param name="notches">Up and to the right are positive.</param>
    public void Scroll(Vector2 notches) => _events.Enqueue(new InputEvent(InputEventKind.Scrolled, ControlPaths.Scroll, notches));

    /// <summary>Letters as they belong into a text, besides the keys that made them.</summary>
    public void Type(string text)
    {
        foreach (char letter in text) _events.Enqueue(new InputEvent(InputEventKind.Typed, "", Letter: letter));
    }

    /// <summary>Lets go of everything that is held.</summary>
    public void ReleaseAll()
    {
        while (_down.Count > 0) Release(_down[^1]);
    }

    internal bool TryTake(out InputEvent next) => _events.TryDequeue(out next);
}
