/*
 * Checks the memory of recent log lines and the queue of problems shown to testers. Both listen to
 * what is written through Log, so they are created before the lines they should see. A frame is
 * passed after writing and before looking at the result.
 */
using Engine.Diagnostics;
using R3;
using Talvik.DebugTools.Errors;
using Talvik.Logging;

namespace Game.Tests.DebugTools;

public class LogTests
{
    [Fact]
    public void The_last_lines_are_remembered_also_those_of_workers()
    {
        using var game = new PlayerGame();
        using var reporter = new LogReporter();
        Assert.Equal("", reporter.LastLogLines(3, 0));
        for (int i = 0; i < 129; i++) Log.Info($"line {i}");
        var worker = new Thread(() => Log.Info("a worker"));
        worker.Start();
        worker.Join();
        game.Frames(1);
        Assert.Equal([2, 129], [reporter.OrderedLogs().First().Index, reporter.OrderedLogs().Last().Index]);
        // The newest come first, and skip leaves out number 129. A line break ends each line,
        // hence the empty last piece.
        Assert.Equal(["128: line 128", "127: line 127", ""], reporter.LastLogLines(2, skip: 1).Split(Environment.NewLine));
        Assert.StartsWith("129: a worker", reporter.LastLogLines(1, 0));
    }

    [Fact]
    public void Testers_see_problems_one_by_one_until_they_have_enough()
    {
        using var game = new PlayerGame();
        // Takes warnings and worse and holds two at a time. The third text of the first batch is
        // therefore dropped, while "third" fits in after a pop has made room.
        using var errors = new ErrorService(LogKind.Warning, 2, new ErrorReportConfig());
        string? shown = null;
        errors.CurrentLog.Subscribe(log => shown = log?.Message);

        Write("first", "second", "one too many");
        Assert.Equal("first", shown);
        errors.PopLog();
        Assert.Equal("second", shown);
        Write("third");
        errors.PopLog();
        Assert.Equal("third", shown);
        errors.PopLog();
        Assert.Null(shown);
        Write("fourth");
        // Clears what is shown and refuses what comes later, so "fifth" does not appear.
        errors.IgnoreLogs();
        Write("fifth");
        Assert.Null(shown);
        game.Problems.Clear();

        void Write(params string[] texts)
        {
            Log.Info("nothing special");
            foreach (string text in texts) Log.Warning(text);
            game.Frames(1);
        }
    }
}
