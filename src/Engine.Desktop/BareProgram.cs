using System.Diagnostics;
using Engine.Rendering;
using Raylib_cs;

namespace Engine.Desktop;

/// <summary>
/// What this machine could reach at best: a program that draws the triangles of one frame of the game, and does nothing else.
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

    /// <returns>Frames a second.</returns>
    public static double Measure(GameWindow window, DrawList frame, int count)
    {
        window.Show(frame); // leaves everything on the graphics card
        var watch = Stopwatch.StartNew();
        for (int i = 0; i < count; i++) window.ShowAgain(frame);
        return count / watch.Elapsed.TotalSeconds;
    }
}
