using System.Diagnostics;
using Engine.Figures;
using Engine.Figures.Store;
using R3;
using Runs;
using Talvik.Encounters;
using Talvik.Files;
using Talvik.Host;
using Talvik.Parties;
using Talvik.Roster;
using Talvik.Settings;

namespace Bench;

/// <summary>A run through the Haunted House, with both side paths.</summary>
internal sealed class RunBench(GameFolders folders)
{
    /// <summary>Game time per processor time, when nobody sees it. The first runs only compile the code.</summary>
    public void Speed()
    {
        using var game = Boot(figures: null);
        double best = 0;
        for (int run = 0; run < 5; run++)
        {
            var player = Enter(game);
            double start = ThreadClock.Milliseconds, since = game.Loop.Clock.RealSeconds;
            player.Until(() => player.IsHome);
            best = Math.Max(best, (game.Loop.Clock.RealSeconds - since) * 1000 / (ThreadClock.Milliseconds - start));
        }
        Figures.Print("run-speed", best, "x");
    }

    /// <summary>The longest time from leaving a room to standing in the next, with figures that were never built before.</summary>
    public void RoomChange()
    {
        using var game = Boot(FigureProfile.Fine);
        var player = Enter(game);
        game.Service<SettingsService>().SetGameSpeed(2); // leaves the workers the least time
        foreach (var hero in game.Service<IPartyService>().LocalPlayerPartyValue!.Members) hero.Stats.IgnoreDamage = true;
        var encounters = game.Service<EncounterService>();
        var figures = game.Service<FigureStore>();
        double now = 0, longest = 0;
        double? left = null;
        bool isOver = false;
        var step = Stopwatch.StartNew();
        using var watch = Disposable.Combine(
            encounters.CurrentEncounter.Skip(1).Subscribe(_ => left = now + step.Elapsed.TotalSeconds),
            encounters.EncounterLoadingComplete.Subscribe(_ =>
            {
                longest = Math.Max(longest, now + step.Elapsed.TotalSeconds - left ?? 0);
                left = null;
            }),
            encounters.ObserveEncounterComplete.Subscribe(_ => isOver = true));
        // Frames take their real time while a room loads or workers build. What lies between is played at full speed.
        player.AfterFrame = () =>
        {
            while ((left != null || figures.IsBusy) && step.Elapsed.TotalSeconds < RunPlayer.FrameTime) Thread.Sleep(1);
            now += step.Elapsed.TotalSeconds;
            step.Restart();
        };
        player.Until(() => isOver || player.IsHome);
        Figures.Print("room-change", longest, "s");
        game.WaitFor(() => !figures.IsBusy); // the class photo is being written into the folder that closing the game deletes
    }

    private static RunPlayer Enter(WindowlessGame game)
    {
        var player = new RunPlayer(game) { TakesSidePath = static () => true };
        player.Enter(RunPlayer.Choose(game, "haunted-house", level: 5));
        return player;
    }

    private WindowlessGame Boot(FigureProfile? figures)
    {
        var game = new WindowlessGame(new WindowlessOptions(folders.Content) { Seed = 1, Figures = figures });
        game.BootUp();
        new RunPlayer(game).FormSquad(game.Assets.All<CharacterConfig>().Take(5), level: 24);
        game.Service<SettingsService>().SetAutoPlayActive(true);
        return game;
    }
}
