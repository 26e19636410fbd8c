using System.Diagnostics;
using System.Text;
using Engine.Input;

namespace Engine.Desktop.Input;

/// <summary>Passes on to the game what the window hears, under the game's names for keys and buttons.</summary>
public sealed class GameInputSink(InputFeed feed) : IInputSink
{
    /// <summary>Two presses within these seconds and pixels are a double click.</summary>
    private const float DoubleClickTime = 0.3f, DoubleClickReach = 8;

    private static readonly string[] Buttons = [ControlPaths.PointerButton, ControlPaths.RightButton, "<Mouse>/middleButton"];
    private static readonly Dictionary<KeyCode, string> Keys = Enum.GetValues<KeyCode>().ToDictionary(key => key, ControlPaths.Of);

    private Vector2 _pointer;

    /// <summary>The press that may become the first half of a double click.</summary>
    private (long Time, Vector2 Place)? _firstPress;

    public void PointerMoved(Vector2 position) => feed.MovePointer(_pointer = position);

    public void ButtonChanged(int button, bool isDown)
    {
        if (button == 0 && isDown) feed.Press(Buttons[0], IsSecondPress());
        else Change(Buttons[button], isDown);
    }

    public void WheelTurned(Vector2 steps) => feed.Scroll(steps);

    public void KeyChanged(KeyCode key, bool isDown) => Change(Keys[key], isDown);

    public void KeyRepeated(KeyCode key) => feed.Repeat(Keys[key]);

    public void TextTyped(Rune letter) => feed.Type(letter.ToString());

    private bool IsSecondPress()
    {
        bool isSecond = _firstPress is var (time, place)
            && Stopwatch.GetElapsedTime(time).TotalSeconds < DoubleClickTime && Vector2.Distance(place, _pointer) < DoubleClickReach;
        _firstPress = isSecond ? null : (Stopwatch.GetTimestamp(), _pointer);
        return isSecond;
    }

    private void Change(string path, bool isDown)
    {
        if (isDown) feed.Press(path);
        else feed.Release(path);
    }
}
