using System.Collections.Concurrent;

namespace Engine.Desktop.Input;

/// <summary>
/// Every press of a mouse button and every turn of its wheel, as the system tells them to the window. The window library tells only how the
/// buttons stand after a poll, and the last turn before it. So it misses a press and release that arrive together, as a touchpad's tap
/// does, and most of a wheel that turns fast.
/// </summary>
internal static class Presses
{
    private static readonly ConcurrentQueue<(int Button, Vector2 Pixel)> Heard = [];
    private static readonly ConcurrentQueue<Vector2> Turns = [];

    /// <summary>To be called once for a window, when it is open.</summary>
    /// <returns>False where the system offers no such way.</returns>
    public static bool Listen() =>
        OperatingSystem.IsWindows() ? WindowsMessages.Listen() : OperatingSystem.IsLinux() && X11Presses.Listen();

    /// <param name="press">The button as the window library counts, and the pointer in real pixels from the upper left.</param>
    public static bool TryTake(out (int Button, Vector2 Pixel) press) => Heard.TryDequeue(out press);

    /// <returns>Notches of the wheel since the last call, up and left are positive.</returns>
    public static Vector2 TakeTurns()
    {
        var all = Vector2.Zero;
        while (Turns.TryDequeue(out var notches)) all += notches;
        return all;
    }

    public static void Add(int button, short x, short y) => Heard.Enqueue((button, new Vector2(x, y)));

    public static void Turn(float across, float up) => Turns.Enqueue(new Vector2(across, up));
}
