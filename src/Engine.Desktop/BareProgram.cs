using System.Diagnostics;
using Engine.Rendering;

namespace Engine.Desktop;

/// <summary>
/// What this machine could reach at best: a program that draws the triangles of one frame of the game, and does nothing else.
/// The speed of the game is told beside it, since machines differ.
/// </summary>
public static class BareProgram
{
    /// <returns>Frames a second.</returns>
    public static double Measure(GameWindow window, DrawList frame, int count)
    {
        window.Show(frame); // leaves everything on the graphics card
        var watch = Stopwatch.StartNew();
        for (int i = 0; i < count; i++) window.ShowAgain(frame);
        return count / watch.Elapsed.TotalSeconds;
    }
}
