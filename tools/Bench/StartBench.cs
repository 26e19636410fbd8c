using System.Diagnostics;
using Talvik.Saves;

namespace Bench;

/// <summary>
/// How long the player waits after the double click: for the title, beside a bare window program's first picture, and then for a place to
/// play.
/// </summary>
internal sealed class StartBench : IDisposable
{
    /// <summary>The option that makes this tool the bare program, and what that says when its picture stands.</summary>
    public const string BareWindow = "--bare-window", Shown = "shown";

    /// <summary>This tool.</summary>
    public static readonly string Program = Path.Combine(AppContext.BaseDirectory, "Bench");

    private const int Runs = 3;
    private const string AfterOpeningRun = """{ "version": 1, "enabled": true, "tutorials": { "completedTutorials": ["opening-run"] } }""";

    /// <summary>The very program that ./play starts.</summary>
    private static readonly string PublishedGame = Path.GetFullPath(".out/game/publish/Talvik/release/Talvik");

    private readonly string _folder = Directory.CreateTempSubdirectory("talvik-bench-").FullName;
    private double _title = double.MaxValue;

    public void Run()
    {
        double bare = Enumerable.Range(0, Runs)
            .Min(_ => Time(Program, [BareWindow], Path.Combine(_folder, "bare"), Shown)[0]);
        RunPlace("intro", save: null);
        RunPlace("hub", AfterOpeningRun);
        Figures.Print("first-picture", _title - bare, "s");
    }

    /// <summary>The most memory that the game's process holds in a fight: while a first start builds and renders all, and later.</summary>
    public void Memory()
    {
        string player = Path.Combine(_folder, "fighter");
        foreach (string start in (string[])["first", "later"])
        {
            using var game = Start(PublishedGame, ["--steered", "--user", player, "--scene", "dungeon"], player, seconds: 40);
            WaitFor(game, "ok");
            Figures.Print($"process-{start}", game.PeakWorkingSet64 / 1048576.0, "MB");
            Stop(game);
        }
    }

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    /// <summary>Counted from the title: at the very first start, and when all that can be kept was kept.</summary>
    private void RunPlace(string name, string? save)
    {
        string[] players =
            [.. Enumerable.Range(0, Runs).Select(run => Directory.CreateDirectory(Path.Combine(_folder, name + run)).FullName)];
        if (save != null)
            foreach (string player in players) File.WriteAllText(Path.Combine(player, SaveService.SaveFileName), save);
        Figures.Print($"{name}-first", players.Min(Wait), "s");
        FillCache(players[0]);
        Figures.Print($"{name}-later", Enumerable.Range(0, Runs).Min(_ => Wait(players[0])), "s");
    }

    /// <summary>A measured start is cut off as soon as it is ready, long before the sounds are rendered.</summary>
    private static void FillCache(string player)
    {
        using var game = Start(PublishedGame, ["--steered", "--user", player], player, seconds: 20);
        game.StandardInput.WriteLine("quit");
        game.StandardOutput.ReadToEnd();
        game.WaitForExit();
    }

    private double Wait(string player)
    {
        double[] times = Time(PublishedGame, ["--steered", "--user", player], player, "title", "ready");
        _title = Math.Min(_title, times[0]);
        return times[1] - times[0];
    }

    /// <summary>Seconds after the start of a program at which it says each of the lines.</summary>
    private static double[] Time(string program, string[] options, string cache, params string[] lines)
    {
        var watch = Stopwatch.StartNew();
        using var process = Start(program, options, cache, seconds: 60);
        double[] times = Array.ConvertAll(lines, line =>
        {
            WaitFor(process, line);
            return watch.Elapsed.TotalSeconds;
        });
        Stop(process);
        return times;
    }

    private static Process Start(string program, string[] options, string cache, int seconds)
    {
        var process = Process.Start(new ProcessStartInfo(program, options)
        {
            RedirectStandardInput = true,
            RedirectStandardOutput = true,
            RedirectStandardError = true,
            Environment = { ["XDG_CACHE_HOME"] = cache },
        })!;
        process.ErrorDataReceived += static (_, _) => { };
        process.BeginErrorReadLine();
        process.StandardInput.WriteLine($"wait {seconds}");
        return process;
    }

    private static void WaitFor(Process process, string line)
    {
        while (process.StandardOutput.ReadLine() != line)
            if (process.HasExited) throw new InvalidOperationException($"The program ended before it said '{line}'.");
    }

    private static void Stop(Process process)
    {
        process.Kill(entireProcessTree: true);
        process.WaitForExit();
    }
}
