using System.Diagnostics;

namespace SaveTorture;

/// <param name="Saves">How many saves the killed games had reported as done.</param>
/// <param name="Problem">What was wrong when a game started again, if anything was.</param>
public sealed record TortureResult(int Kills, int Saves, string? Problem)
{
    public override string ToString() => $"{Kills} kills, {Saves} saves: {Problem ?? "nothing lost"}";
}

/// <summary>Starts the saving game, kills it at some moment, and starts it again from what it has left on the disk.</summary>
public static class Torture
{
    internal const string PlayCommand = "play", Loaded = "loaded", Saved = "saved", Trouble = "trouble";

    /// <summary>Long enough for a machine that is busy with other things.</summary>
    private static readonly TimeSpan LongestStart = TimeSpan.FromSeconds(30);

    public static TortureResult Run(int kills, TimeSpan longest, int seed)
    {
        string folder = Directory.CreateTempSubdirectory("torture").FullName;
        var random = new Random(seed);
        var watch = Stopwatch.StartNew();
        int done = 0, saves = 0, lastSaved = 0;
        string? problem = null;
        try
        {
            for (; done < kills && problem == null && watch.Elapsed < longest; done++)
            {
                // Most die in the midst of many saves, some while they start, load or save for the first time.
                TimeSpan? early = random.Next(4) == 0 ? TimeSpan.FromMilliseconds(random.Next(400)) : null;
                foreach (string line in PlayAndKill(folder, early, TimeSpan.FromMilliseconds(random.NextDouble() * 30)))
                {
                    if (line.Split(' ') is not [var what, var number] || !int.TryParse(number, out int step)) problem ??= line;
                    else if (what == Saved) (saves, lastSaved) = (saves + 1, step);
                    else if (step < lastSaved) problem ??= $"save {lastSaved} was lost, {step} came back";
                }
            }
            return new TortureResult(done, saves, problem);
        }
        finally
        {
            Directory.Delete(folder, recursive: true);
        }
    }

    /// <summary>What the game has said before it died.</summary>
    /// <param name="fromStart">When to kill it; null to let it save first.</param>
    /// <param name="fromSave">When to kill it after its first save.</param>
    private static List<string> PlayAndKill(string folder, TimeSpan? fromStart, TimeSpan fromSave)
    {
        var start = new ProcessStartInfo("dotnet", [typeof(Torture).Assembly.Location, PlayCommand, folder])
        {
            RedirectStandardOutput = true,
        };
        using var game = Process.Start(start)!;
        var lines = new List<string>();
        using var life = new Timer(_ => game.Kill(), null, fromStart ?? LongestStart, Timeout.InfiniteTimeSpan);
        while (game.StandardOutput.ReadLine() is { } line)
        {
            lines.Add(line);
            if (lines.Count == 2 && fromStart == null) life.Change(fromSave, Timeout.InfiniteTimeSpan);
        }
        game.WaitForExit();
        return lines;
    }
}
