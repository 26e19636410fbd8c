using System.Diagnostics;
using Engine.Figures;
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
        for (int run = 0; run < 4; run++)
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
        var clock = Stopwatch.StartNew();
        double since = game.Loop.Clock.RealSeconds, longest = 0;
        double? left = null;
        bool isOver = false;
        using var watch = Disposable.Combine(
            encounters.CurrentEncounter.Skip(1).Subscribe(_ => left = Now()),
            encounters.EncounterLoadingComplete.Subscribe(_ => longest = Math.Max(longest, Now() - left ?? 0)),
            encounters.ObserveEncounterComplete.Subscribe(_ => isOver = true));
        player.Until(() =>
        {
            while (clock.Elapsed.TotalSeconds < game.Loop.Clock.RealSeconds - since) Thread.Sleep(1); // workers get the time that they get in play
            return isOver || player.IsHome;
        });
        Figures.Print("room-change", longest, "s");

        double Now() => Math.Max(clock.Elapsed.TotalSeconds, game.Loop.Clock.RealSeconds - since);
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
