using System.Diagnostics;
using Engine.Desktop;
using Engine.Figures;
using Engine.Rendering;
using Talvik.Host;

namespace Bench;

/// <summary>A game in memory whose frames are drawn in the real window.</summary>
internal sealed class ShownGame(WindowlessGame game, GameWindow window)
{
    private const int Frames = 150, Runs = 5;

    private readonly DrawList _picture = new();

    /// <summary>A frame without drawing: the game moves on and lists what is to be seen.</summary>
    public void Work()
    {
        game.Frame();
        game.Host.Draw(_picture);
    }

    /// <summary>Plays until all figures are built, and then these seconds more.</summary>
    public void Settle(float seconds)
    {
        while (game.Loop.Scenes.FindAll<Model>().Exists(static model => model is { Picture: null, Figure.Length: > 0 })) Frame();
        for (double end = game.Loop.Clock.RealSeconds + seconds; game.Loop.Clock.RealSeconds < end;) Frame();
    }

    /// <summary>Frames a second, beside those of a bare program that draws the same triangles.</summary>
    public void PrintFrameRate(string name, string shown)
    {
        double own = 0, bare = 0;
        for (int run = 0; run < Runs; run++) // in turns, since the machine may grow slower or faster meanwhile
        {
            own = Math.Max(own, FrameRate(Frames));
            bare = Math.Max(bare, BareProgram.Measure(window, _picture, Frames));
        }
        Figures.Print($"{name}-fps", own, $"frames/s ({shown})");
        Figures.Print($"{name}-fps-bare", bare, $"frames/s ({shown})");
    }

    private double FrameRate(int frames)
    {
        var watch = Stopwatch.StartNew();
        for (int i = 0; i < frames; i++) Frame();
        return frames / watch.Elapsed.TotalSeconds;
    }

    private void Frame()
    {
        Work();
        window.Show(_picture);
    }
}
