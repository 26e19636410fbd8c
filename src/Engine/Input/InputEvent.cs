namespace Engine.Input;

internal enum InputEventKind { Moved, Pressed, Released, Repeated, Scrolled, Typed }

/// <summary>One thing that a device did.</summary>
/// <param name="Value">The pointer's place, or the notches of the wheel.</param>
/// <param name="IsQuick">It follows another press at the same place at once, as in a double click.</param>
internal readonly record struct InputEvent(InputEventKind Kind, string Path, Vector2 Value = default, char Letter = default,
    bool IsQuick = false);
