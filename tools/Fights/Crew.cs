using System.Diagnostics;

namespace Fights;

/// <summary>
/// More processes of this program, since one process runs one game. Each plays every n-th fight and tells what it found, a line at a time.
/// </summary>
internal static class Crew
{
    /// <summary>The first argument of such a process. Then it is told which one it is, of how many, and what to do.</summary>
    public const string Member = "member";

    public static IReadOnlyList<string> Run(params string[] task)
    {
        int size = Environment.ProcessorCount;
        var shares = Enumerable.Range(0, size).Select(place => Task.Run(() => RunMember([$"{place}", $"{size}", .. task]))).ToArray();
        return [.. shares.SelectMany(static share => share.Result)];
    }

    private static List<string> RunMember(string[] share)
    {
        var start = new ProcessStartInfo("dotnet", [typeof(Crew).Assembly.Location, Member, .. share]) { RedirectStandardOutput = true };
        using var process = Process.Start(start)!;
        var lines = new List<string>();
        while (process.StandardOutput.ReadLine() is { } line) lines.Add(line);
        process.WaitForExit();
        return process.ExitCode == 0 ? lines : throw new InvalidOperationException($"A share has failed: {string.Join(' ', share)}");
    }
}
