using Engine.Desktop;
using Engine.Figures;
using Engine.Rendering;
using Engine.Ui;
using Talvik.Files;
using Talvik.Host;
using Tours;

namespace Bench;

/// <summary>What screens cost when they open for the first time, when they stand idle, and in the real window.</summary>
internal sealed class ScreenBench(GameFolders folders)
{
    private const int IdleFrames = 60;

    /// <summary>Those with the most triangles, the most interface, and both at once.</summary>
    private static readonly string[] BusiestStops = ["courtyard-full", "album-full", "hero"];

    /// <summary>Walks every tour. The worst screen is named beside each figure.</summary>
    public void Open()
    {
        List<(string Stop, double Milliseconds)> openings = [];
        List<(string Stop, double Bytes)> idling = [];
        foreach (var tour in Tour.All.Values)
        {
            using var game = new TimedGame(folders);
            game.BootUp();
            tour(game, stop =>
            {
                openings.Add((stop, game.LongestFrameUntilAtRest()));
                if (!stop.StartsWith(Tour.VariantPrefix, StringComparison.Ordinal) && IdleMemory(game) is { } bytes)
                    idling.Add((stop, bytes));
                GC.Collect(1); // the next screen would pay for what all those before it left behind
            }).Walk();
        }
        var (slowest, hungriest) = (openings.MaxBy(static opening => opening.Milliseconds), idling.MaxBy(static idle => idle.Bytes));
        Figures.Print("screen-open", slowest.Milliseconds, $"ms ({slowest.Stop}, of {openings.Count})");
        Figures.Print("screen-alloc", hungriest.Bytes, $"bytes ({hungriest.Stop}, of {idling.Count})");
    }

    public void FrameRate()
    {
        using var window = new GameWindow(new WindowOptions("Talvik"));
        using var game = new WindowlessGame(new WindowlessOptions(folders.Content) { Seed = 1, Figures = window.Quality.Figures });
        var shown = new ShownGame(game, window);
        game.BootUp();
        Tour.All["college"](game, stop =>
        {
            game.For(Tour.RestTime);
            if (!BusiestStops.Contains(stop)) return;
            shown.Settle(seconds: 1);
            shown.PrintFrameRate("screen", stop);
        }).Walk();
    }

    /// <summary>
    /// Bytes a frame in the quietest of five seconds. Nothing where the screen is not idle: a text changes by itself, as a countdown does,
    /// or the party walks and loot flies behind it.
    /// </summary>
    private static double? IdleMemory(TimedGame game)
    {
        if (game.Place.Name != "scenes/hub" && game.Loop.Clock.Scale > 0) return null;
        Thread.Sleep(50); // workers finish the pictures that they would long have finished in play
        var before = game.Ui.Texts();
        double bytes = Work.Memory(IdleFrames, game.Step);
        return before.SequenceEqual(game.Ui.Texts()) ? bytes : null;
    }

    /// <summary>Lists what is to be seen in each frame, as the window would have it, and times the whole.</summary>
    private sealed class TimedGame : WindowlessGame
    {
        private readonly DrawList _picture = new();

        /// <summary>
        /// Milliseconds of the last two frames, which are those of a click, and of the longest since they were asked for.
        /// </summary>
        private double _beforeLast, _last, _longest;

        public TimedGame(GameFolders folders) : base(new WindowlessOptions(folders.Content) { Seed = 1, Figures = FigureProfile.Plain })
        {
            PaintBox.Current.Atlas.PrepareNextPage();
            PaintBox.Current.Pictures.ReadAhead();
            Assets.BuildScenes(); // a worker has done it when a player comes there
        }

        /// <summary>The game runs faster than in play, so workers are given the time to build their figures.</summary>
        public override void Frame()
        {
            Step();
            foreach (var model in Loop.Scenes.FindAll<Model>()) model.Ready.Wait();
        }

        public void Step()
        {
            double start = ThreadClock.Milliseconds;
            base.Frame();
            Host.Draw(_picture);
            (_beforeLast, _last) = (_last, ThreadClock.Milliseconds - start);
            _longest = Math.Max(_longest, _last);
        }

        public double LongestFrameUntilAtRest()
        {
            _longest = Math.Max(_beforeLast, _last);
            For(Tour.RestTime);
            return _longest;
        }
    }
}
