using System.Diagnostics;
using System.Text;
using Engine.Input;

namespace Engine.Desktop.Input;

/// <summary>Passes on to the game what the window hears, under the game's names for keys and buttons.</summary>
public sealed class GameInputSink(InputFeed feed) : IInputSink
{
    /// <summary>A press within these seconds and pixels of the one before is a quick one.</summary>
    private const float QuickTime = 0.3f, QuickReach = 8;

    private static readonly string[] Buttons = [ControlPaths.PointerButton, ControlPaths.RightButton, "<Mouse>/middleButton"];
    private static readonly Dictionary<KeyCode, string> Keys = Enum.GetValues<KeyCode>().ToDictionary(key => key, ControlPaths.Of);

    private Vector2 _pointer;
    private (long Time, Vector2 Place)? _lastPress;

    public void PointerMoved(Vector2 position) => feed.MovePointer(_pointer = position);

    public void ButtonChanged(int button, bool isDown)
    {
        if (button == 0 && isDown) feed.Press(Buttons[0], FollowsQuickly());
        else Change(Buttons[button], isDown);
    }

    public void WheelTurned(Vector2 steps) => feed.Scroll(steps);

    public void KeyChanged(KeyCode key, bool isDown) => Change(Keys[key], isDown);

    public void KeyRepeated(KeyCode key) => feed.Repeat(Keys[key]);

    public void TextTyped(Rune letter) => feed.Type(letter.ToString());

    private bool FollowsQuickly()
    {
        bool isQuick = _lastPress is var (time, place)
            && Stopwatch.GetElapsedTime(time).TotalSeconds < QuickTime && Vector2.Distance(place, _pointer) < QuickReach;
        _lastPress = (Stopwatch.GetTimestamp(), _pointer);
        return isQuick;
    }

    private void Change(string path, bool isDown)
    {
        if (isDown) feed.Press(path);
        else feed.Release(path);
    }
}
