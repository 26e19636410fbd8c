using Talvik.Host;

namespace Playthrough;

/// <summary>Plays seeds side by side, each in a game of its own.</summary>
public static class Seeds
{
    /// <summary>Where saves of journeys and of failures are kept.</summary>
    internal const string Folder = ".out/playthrough";

    /// <summary>Ten times what the longest seed takes on a busy machine.</summary>
    private static readonly TimeSpan Patience = TimeSpan.FromMinutes(45);

    internal static Outcome Play(Options seed)
    {
        string? save = seed.Save == null ? null : File.ReadAllText(seed.Save);
        using var watchdog = new Timer(_ => GiveUp(seed), null, Patience, Timeout.InfiniteTimeSpan);
        using var game = new Sitting(new WindowlessOptions(Path.GetFullPath(seed.Content)) { Seed = seed.First, Save = save })
        {
            Diary = seed.Replay ? Console.Out : null,
        };
        Outcome outcome;
        try
        {
            outcome = seed.Task == Options.Story
                ? new Journey(game, seed.First, seed.Runs).Play()
                : new Monkey(game, new Random(seed.First)).Play(seed.Hours * 3600);
        }
        catch (Exception failure)
        {
            string what = failure is InvalidOperationException ? failure.Message : $"{failure}";
            outcome = new Outcome { Failure = Report(Keep(seed, save), $"{what}\nLast deeds:\n  {string.Join("\n  ", game.LastNotes)}") };
            game.Problems.Clear();
        }
        return outcome with { Hours = game.Played / 3600 };
    }

    /// <summary>Prints failures as they come.</summary>
    public static List<Outcome> PlayAll(IReadOnlyList<Options> seeds, int jobs)
    {
        int done = 0;
        var before = Environment.CpuUsage.TotalTime;
        var outcomes = WindowlessGame.SideBySide(seeds.Count, jobs, i =>
        {
            var outcome = Play(seeds[i]);
            if (outcome.Failure is { } failure) Console.WriteLine(failure);
            if (Interlocked.Increment(ref done) is var count && count % 10 == 0) Console.WriteLine($"{count} of {seeds.Count} seeds");
            return outcome;
        });
        Console.WriteLine($"{seeds[0].Task}: {outcomes.Count(static outcome => outcome.Failure != null)} of {seeds.Count} seeds failed; "
            + $"{outcomes.Sum(static outcome => outcome.Hours):0.0} hours played "
            + $"in {(Environment.CpuUsage.TotalTime - before).TotalSeconds:0} s of processor time");
        return [.. outcomes];
    }

    /// <summary>No thread can be stopped from outside, so a game that hangs ends all of them.</summary>
    private static void GiveUp(Options seed)
    {
        Console.WriteLine(Report(seed, $"It hangs: it has gone on for {Patience.TotalMinutes} minutes."));
        Environment.Exit(1);
    }

    /// <summary>Copies the save to where the next journey does not write over it.</summary>
    private static Options Keep(Options seed, string? save)
    {
        if (save == null) return seed;
        string file = $"{Folder}/failed-{seed.First}.cfg";
        Directory.CreateDirectory(Folder);
        File.WriteAllText(file, save);
        return seed with { Save = file };
    }

    private static string Report(Options seed, string what) =>
        $"FAILED with seed {seed.First}: {what}\nAgain with: Playthrough {string.Join(' ', seed.Words())} --replay\n";
}
