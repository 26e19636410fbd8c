/*
 * Plays seeds side by side and gathers one Outcome for each. Play keeps up to the given number of
 * workers busy through PlayElsewhere, which starts this same program with --worker and reads the
 * outcome as JSON from the last line of its output. PlayHere plays a seed in the current process.
 * A failed game or a crashed worker comes back as text in the Outcome, with a command that repeats
 * the seed.
 */
using System.Collections.Concurrent;
using System.Diagnostics;
using System.Text.Json;
using Talvik.Host;

namespace Playthrough;

/// <summary>Plays each seed in a process of its own, since one process runs one game.</summary>
internal static class Workers
{
    /// <summary>Where saves of journeys and of failures are kept.</summary>
    public const string Folder = ".out/playthrough";

    /// <summary>Ten times what the longest seed takes on a busy machine.</summary>
    private static readonly TimeSpan Patience = TimeSpan.FromMinutes(45);

    /// <summary>Prints failures as they come.</summary>
    public static List<Outcome> Play(IReadOnlyList<Options> seeds, int jobs)
    {
        // Each worker fills the slot of its own seed, so the outcomes keep the order of the seeds
        // and need no lock.
        var outcomes = new Outcome[seeds.Count];
        int done = 0;
        // Hands out one index at a time. With buffering, a thread could hold several long seeds
        // while others have nothing left to do.
        var oneByOne = Partitioner.Create(Enumerable.Range(0, seeds.Count), EnumerablePartitionerOptions.NoBuffering);
        Parallel.ForEach(oneByOne, new ParallelOptions { MaxDegreeOfParallelism = jobs }, index =>
        {
            outcomes[index] = PlayElsewhere(seeds[index]);
            if (outcomes[index].Failure is { } failure) Console.WriteLine(failure);
            if (Interlocked.Increment(ref done) is var count && count % 10 == 0) Console.WriteLine($"{count} of {seeds.Count} seeds");
        });
        Console.WriteLine($"{seeds[0].Task}: {outcomes.Count(static outcome => outcome.Failure != null)} of {seeds.Count} seeds failed; "
            + $"{outcomes.Sum(static outcome => outcome.Hours):0.0} hours played "
            + $"in {outcomes.Sum(static outcome => outcome.ProcessorSeconds):0} s of processor time");
        return [.. outcomes];
    }

    public static Outcome PlayHere(Options seed)
    {
        // Read before the game starts, so that Keep can store the state the journey began with
        // even if the file has been written over since.
        string? save = seed.Save == null ? null : File.ReadAllText(seed.Save);
        using var game = new Sitting(new WindowlessOptions(Path.GetFullPath("content")) { Seed = seed.First, Save = save })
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
        return outcome with { Hours = game.Played / 3600, ProcessorSeconds = Environment.CpuUsage.TotalTime.TotalSeconds };
    }

    private static Outcome PlayElsewhere(Options seed)
    {
        string[] command = [typeof(Workers).Assembly.Location, .. seed.Words(), "--worker"];
        using var process = Process.Start(new ProcessStartInfo("dotnet", command) { RedirectStandardOutput = true })!;
        // Fires once. Killing the worker closes its output, which ends the blocking read below,
        // and gives an exit code other than zero.
        using var watchdog = new Timer(_ => process.Kill(), null, Patience, Timeout.InfiniteTimeSpan);
        // Read before waiting: a worker that fills the pipe would wait for a reader while this
        // waits for its end.
        string answer = process.StandardOutput.ReadToEnd();
        process.WaitForExit();
        return process.ExitCode == 0
            ? JsonSerializer.Deserialize<Outcome>(answer.TrimEnd().Split('\n')[^1])!
            : new Outcome { Failure = Report(seed, $"The process crashed or hung: it ended with {process.ExitCode}.") };
    }

    /// <summary>Copies the save to where the next journey does not write over it.</summary>
    private static Options Keep(Options seed, string? save)
    {
        // A journey that began without a save needs no file to be repeated.
        if (save == null) return seed;
        string file = $"{Folder}/failed-{seed.First}.cfg";
        Directory.CreateDirectory(Folder);
        File.WriteAllText(file, save);
        return seed with { Save = file };
    }

    private static string Report(Options seed, string what) =>
        $"FAILED with seed {seed.First}: {what}\nAgain with: Playthrough {string.Join(' ', seed.Words())} --replay\n";
}
