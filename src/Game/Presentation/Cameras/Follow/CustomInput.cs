using Engine.Input;

namespace Talvik.Presentation.Cameras;

/// <summary>Named axes, which on-screen sticks can push beside the keys.</summary>
public static class CustomInput
{
    [field: ThreadStatic] private static Dictionary<string, float> Overrides => field ??= [];
    private static readonly Dictionary<string, (string Less, string More)> Keys = new()
    {
        ["Horizontal"] = (ControlPaths.Left, ControlPaths.Right),
        ["Vertical"] = (ControlPaths.Down, ControlPaths.Up),
    };

    /// <summary>The keys' value or the stick's, whichever is pushed further.</summary>
    public static float GetAxis(string axis)
    {
        float keys = Keys.TryGetValue(axis, out var pair) ? Pushed(pair.More) - Pushed(pair.Less) : 0;
        float stick = Overrides.GetValueOrDefault(axis);
        return MathF.Abs(stick) > MathF.Abs(keys) ? stick : keys;
    }

    public static void SetAxis(string axis, float value) => Overrides[axis] = value;

    private static float Pushed(string key) => GameInput.Current.IsPressed(key) ? 1 : 0;
}
