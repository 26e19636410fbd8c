using System.Text;
using Engine.Input;
using Raylib_cs;

namespace Engine.Desktop.Input;

/// <summary>
/// Notes what happens at keys and mouse. The window library keeps only the last state that a mouse button had in each poll, and the last
/// turn of the wheel, so on Windows and X11 both are heard from the system itself. Elsewhere this is asked several times a frame, and a
/// click is lost only when it begins and ends between two polls.
/// </summary>
internal sealed class InputReader
{
    private const int Buttons = 3;

    private static readonly KeyCode[] Keys = Enum.GetValues<KeyCode>();

    private readonly List<Happening> _happenings = [];
    private readonly bool[] _keysDown = new bool[Keys.Length], _buttonsDown = new bool[Buttons];
    private readonly bool _hearsPresses = Presses.Listen();
    private Vector2 _pointer = new(-1, -1);

    private enum Kind { Pointer, Button, Wheel, Key, Repeat, Text }

    /// <summary>The player has asked to close the window. The library tells of it only until the next poll.</summary>
    public bool CloseRequested { get; set; }

    /// <summary>Between two frames' work, where a click could else begin and end unseen.</summary>
    public void CollectBetween()
    {
        if (!_hearsPresses) Collect();
    }

    public void Collect()
    {
        Raylib.PollInputEvents();
        CloseRequested |= Raylib.WindowShouldClose();
        while (Presses.TryTake(out var press))
        {
            Note(Kind.Button, press.Button, false, ref _buttonsDown[press.Button]);
            NotePointer(press.Pixel * Raylib.GetScreenHeight() / Math.Max(1, Raylib.GetRenderHeight()));
            Note(Kind.Button, press.Button, true, ref _buttonsDown[press.Button]);
            if (!Raylib.IsMouseButtonDown((MouseButton)press.Button))
                Note(Kind.Button, press.Button, false, ref _buttonsDown[press.Button]);
        }
        NotePointer(Raylib.GetMousePosition());
        for (int i = 0; i < Buttons; i++)
        {
            bool isDown = Raylib.IsMouseButtonDown((MouseButton)i);
            if (!isDown || !_hearsPresses) Note(Kind.Button, i, isDown, ref _buttonsDown[i]);
        }
        var wheel = _hearsPresses ? Presses.TakeTurns() : Raylib.GetMouseWheelMoveV();
        if (wheel != Vector2.Zero) _happenings.Add(new Happening(Kind.Wheel, Place: wheel));

        for (int key; (key = Raylib.GetKeyPressed()) != 0;) NotePressed((KeyCode)key);
        for (int i = 0; i < Keys.Length; i++)
        {
            Note(Kind.Key, (int)Keys[i], Raylib.IsKeyDown((KeyboardKey)Keys[i]), ref _keysDown[i]);
            if (Raylib.IsKeyPressedRepeat((KeyboardKey)Keys[i])) _happenings.Add(new Happening(Kind.Repeat, (int)Keys[i]));
        }
        for (int letter; (letter = Raylib.GetCharPressed()) != 0;) _happenings.Add(new Happening(Kind.Text, letter));
    }

    /// <param name="height">Height of the window in real pixels.</param>
    public void HandOver(IInputSink sink, int height)
    {
        // The mouse moves in points, of which a display of high density has fewer than pixels.
        float density = height / (float)Math.Max(1, Raylib.GetScreenHeight());
        for (int i = 0; i < _happenings.Count; i++)
        {
            var (kind, what, isDown, place) = _happenings[i];
            switch (kind)
            {
                case Kind.Pointer: sink.PointerMoved(new Vector2(place.X * density, height - place.Y * density)); break;
                case Kind.Button: sink.ButtonChanged(what, isDown); break;
                case Kind.Wheel: sink.WheelTurned(place); break;
                case Kind.Key: sink.KeyChanged((KeyCode)what, isDown); break;
                case Kind.Repeat: sink.KeyRepeated((KeyCode)what); break;
                case Kind.Text when Rune.IsValid(what): sink.TextTyped(new Rune(what)); break;
            }
        }
        Forget();
    }

    public void Forget() => _happenings.Clear();

    private void NotePointer(Vector2 pointer)
    {
        if (pointer != _pointer) _happenings.Add(new Happening(Kind.Pointer, Place: _pointer = pointer));
    }

    /// <summary>The list of pressed keys also names those that are up again.</summary>
    private void NotePressed(KeyCode key)
    {
        int place = Array.IndexOf(Keys, key);
        if (place >= 0) Note(Kind.Key, (int)key, true, ref _keysDown[place]);
    }

    private void Note(Kind kind, int what, bool isDown, ref bool wasDown)
    {
        if (isDown != wasDown) _happenings.Add(new Happening(kind, what, wasDown = isDown));
    }

    private readonly record struct Happening(Kind Kind, int What = 0, bool IsDown = false, Vector2 Place = default);
}
