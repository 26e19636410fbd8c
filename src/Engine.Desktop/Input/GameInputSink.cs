using System.Diagnostics;
using System.Text;
using Engine.Input;

namespace Engine.Desktop.Input;

/// <summary>Passes on to the game what the window hears, under the game's names for keys and buttons.</summary>
public sealed class GameInputSink(InputFeed feed) : IInputSink
{
    /// <summary>
    /// A press within these pixels of the one before is a quick one until the player has seen for these seconds what that one did.
    /// </summary>
    private const float QuickTime = 0.3f, QuickReach = 8;

    private static readonly string[] Buttons = [ControlPaths.PointerButton, ControlPaths.RightButton, "<Mouse>/middleButton"];
    private static readonly Dictionary<KeyCode, string> Keys = Enum.GetValues<KeyCode>().ToDictionary(key => key, ControlPaths.Of);

    private Vector2 _pointer, _lastPress = new(float.MaxValue);

    /// <summary>When the first picture after the last press was shown, or none before that.</summary>
    private long? _answered;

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

    /// <summary>To be called after each picture. One that took long to come must not turn a click of impatience into a meant one.</summary>
    public void PictureShown() => _answered ??= Stopwatch.GetTimestamp();

    private bool FollowsQuickly()
    {
        bool isSeen = _answered is { } since && Stopwatch.GetElapsedTime(since).TotalSeconds >= QuickTime;
        bool isQuick = !isSeen && Vector2.Distance(_lastPress, _pointer) < QuickReach;
        (_lastPress, _answered) = (_pointer, null);
        return isQuick;
    }

    private void Change(string path, bool isDown)
    {
        if (isDown) feed.Press(path);
        else feed.Release(path);
    }
}
