using System.Diagnostics;
using Engine.Desktop;
using Engine.Desktop.Drawing;
using Engine.Figures;
using Engine.Loop;
using Engine.Rendering;
using Engine.Ui;
using Talvik.Files;
using Talvik.Host;

namespace Bench;

/// <summary>What a frame of a scene costs without drawing, and frames a second in the real window, beside a bare program that draws the same triangles.</summary>
internal sealed class PictureBench(GameFolders folders)
{
    private const int Frames = 150, Runs = 5;

    public void Run(string name, string scene, float after)
    {
        using var window = new GameWindow(new WindowOptions("Talvik"));
        GameScreen.Size = new Vector2(window.Width, window.Height);
        using var content = GameContent.Load(folders.Content);
        using var game = new GameHost(content, new HostOptions { Folders = folders, Figures = window.Quality == DrawingQuality.Plain ? FigureProfile.Plain : FigureProfile.Fine });
        var picture = new DrawList();
        var opening = game.Open(scene);
        void Work()
        {
            game.Step(1 / 60f);
            game.Draw(picture);
        }
        void Frame()
        {
            Work();
            window.Show(picture);
        }
        while (!opening.IsCompleted || GameLoop.Current.Clock.RealSeconds < after || GameLoop.Current.Scenes.FindAll<Model>().Exists(model => model.Picture == null)) Frame();

        double own = 0, bare = 0;
        for (int run = 0; run < Runs; run++) // in turns, since the machine may grow slower or faster meanwhile
        {
            var watch = Stopwatch.StartNew();
            for (int i = 0; i < Frames; i++) Frame();
            own = Math.Max(own, Frames / watch.Elapsed.TotalSeconds);
            bare = Math.Max(bare, BareProgram.Measure(window, picture, Frames));
        }
        Figures.Print($"{name}-work", Bench.Work.Time(Frames, Work), "ms");
        Figures.Print($"{name}-fps", own, "frames/s");
        Figures.Print($"{name}-fps-bare", bare, "frames/s");
    }
}
