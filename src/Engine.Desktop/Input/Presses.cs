using System.Collections.Concurrent;

namespace Engine.Desktop.Input;

/// <summary>
/// Every press of a mouse button, as the system tells it to the window. The window library tells only how the buttons stand after a
/// poll, so it misses a press and release that arrive together, as a touchpad's tap does.
/// </summary>
internal static class Presses
{
    private static readonly ConcurrentQueue<(int Button, Vector2 Pixel)> Heard = [];

    /// <summary>To be called once for a window, when it is open.</summary>
    /// <returns>False where the system offers no such way.</returns>
    public static bool Listen() => OperatingSystem.IsWindows() ? WindowsMessages.Listen() : OperatingSystem.IsLinux() && X11Presses.Listen();

    /// <param name="press">The button as the window library counts, and the pointer in real pixels from the upper left.</param>
    public static bool TryTake(out (int Button, Vector2 Pixel) press) => Heard.TryDequeue(out press);

    public static void Add(int button, short x, short y) => Heard.Enqueue((button, new Vector2(x, y)));
}
