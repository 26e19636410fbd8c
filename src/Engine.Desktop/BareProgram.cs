using System.Diagnostics;
using Engine.Rendering;
using Raylib_cs;

namespace Engine.Desktop;

/// <summary>
/// What this machine could reach at best: a program that draws the triangles of the game's frames, and does nothing else.
/// The speed of the game is told beside it, since machines differ.
/// </summary>
public static class BareProgram
{
    /// <summary>Opens a window, shows an empty picture, and is gone.</summary>
    /// <param name="shown">Called when the picture stands.</param>
    public static void ShowWindow(Action shown)
    {
        using var screen = VirtualScreen.StartIfNeeded();
        Raylib.SetTraceLogLevel(TraceLogLevel.Warning);
        Raylib.InitWindow(1280, 720, "");
        Raylib.BeginDrawing();
        Raylib.ClearBackground(Color.White);
        Raylib.EndDrawing();
        shown();
        Raylib.CloseWindow();
    }

    /// <summary>Shows the window's last picture once more.</summary>
    /// <returns>Seconds.</returns>
    public static double ShowAgain(GameWindow window, DrawList frame)
    {
        long start = Stopwatch.GetTimestamp();
        window.ShowAgain(frame);
        return Stopwatch.GetElapsedTime(start).TotalSeconds;
    }
}
