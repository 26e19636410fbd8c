using System.Diagnostics;

namespace Fights;

/// <summary>More processes of this program, since one process runs one game. Each does every n-th part of a task and tells what it found, a line at a time.</summary>
internal static class Crew
{
    /// <summary>The first argument of such a process. Its share follows: which one it is, and how many there are.</summary>
    public const string Member = "member";

    /// <param name="hear">Called with one line after the other.</param>
    public static void Run(string[] task, Action<string> hear)
    {
        int size = Environment.ProcessorCount;
        var ears = Enumerable.Range(0, size).Select(place => Task.Run(() =>
        {
            var start = new ProcessStartInfo("dotnet", [typeof(Crew).Assembly.Location, Member, $"{place}", $"{size}", .. task]) { RedirectStandardOutput = true };
            using var process = Process.Start(start)!;
            while (process.StandardOutput.ReadLine() is { } line)
                lock (task) hear(line);
            process.WaitForExit();
            if (process.ExitCode != 0) throw new InvalidOperationException($"Part {place} of '{string.Join(' ', task)}' has failed.");
        }));
        Task.WaitAll([.. ears]);
    }
}
