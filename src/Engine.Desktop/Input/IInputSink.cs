using Engine.Input;

namespace Engine.Desktop.Input;

/// <summary>Takes what the player does, in the order in which it happened.</summary>
public interface IInputSink
{
    /// <summary>Pixels from the bottom left, y up.</summary>
    void PointerMoved(Vector2 position);

    /// <param name="button">0 left, 1 right, 2 middle.</param>
    void ButtonChanged(int button, bool isDown);

    /// <summary>Notches of the wheel; up and left are positive.</summary>
    void WheelTurned(Vector2 steps);

    void KeyChanged(KeyCode key, bool isDown);

    /// <summary>A key held down long enough to count again, as in writing.</summary>
    void KeyRepeated(KeyCode key);

    void TextTyped(System.Text.Rune letter);
}
