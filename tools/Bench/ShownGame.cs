using System.Diagnostics;
using Engine.Desktop;
using Engine.Figures;
using Engine.Rendering;
using Talvik.Host;

namespace Bench;

/// <summary>A game in memory whose frames are drawn in the real window.</summary>
internal sealed class ShownGame(WindowlessGame game, GameWindow window)
{
    private const int Frames = 750;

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
        for (int i = 0; i < Frames; i++) // picture by picture, since some have more to draw, and the machine may grow slower meanwhile
        {
            long start = Stopwatch.GetTimestamp();
            Frame();
            own += Stopwatch.GetElapsedTime(start).TotalSeconds;
            bare += BareProgram.ShowAgain(window, _picture);
        }
        Figures.Print($"{name}-fps", Frames / own, $"frames/s ({shown})");
        Figures.Print($"{name}-fps-bare", Frames / bare, $"frames/s ({shown})");
    }

    private void Frame()
    {
        window.ReadInput();
        Work();
        window.Show(_picture);
    }
}
