using Engine.Input;
using Engine.Loop;

namespace Talvik.Presentation.Cameras;

/// <summary>Named axes, which on-screen sticks can push beside the keys.</summary>
public static class CustomInput
{
    private static readonly Dictionary<string, (string Less, string More)> Keys = new()
    {
        ["Horizontal"] = (ControlPaths.Left, ControlPaths.Right),
        ["Vertical"] = (ControlPaths.Down, ControlPaths.Up),
    };

    private static StickAxes Sticks => GameLoop.Current.Own<StickAxes>();

    /// <summary>The keys' value or the stick's, whichever is pushed further.</summary>
    public static float GetAxis(string axis)
    {
        float keys = Keys.TryGetValue(axis, out var pair) ? Pushed(pair.More) - Pushed(pair.Less) : 0;
        float stick = Sticks.GetValueOrDefault(axis);
        return MathF.Abs(stick) > MathF.Abs(keys) ? stick : keys;
    }

    public static void SetAxis(string axis, float value) => Sticks[axis] = value;

    private static float Pushed(string key) => GameInput.Current.IsPressed(key) ? 1 : 0;

    private sealed class StickAxes : Dictionary<string, float>;
}
