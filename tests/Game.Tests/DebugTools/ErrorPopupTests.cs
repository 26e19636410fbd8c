/*
 * Follows an error from a worker thread to the popup, through copying and reporting, and on to a
 * flood of errors. The popup holds the game by setting GameTime.Scale to 0, and the test reads
 * that value after each step to see who has stopped or released it.
 */
using Engine.Diagnostics;
using Engine.Loop;
using Talvik.DebugTools.Errors;
using Talvik.Files;

namespace Game.Tests.DebugTools;

public class ErrorPopupTests
{
    [Fact]
    public void An_error_of_a_worker_stops_the_game_until_a_tester_has_dealt_with_it()
    {
        using var play = Play.Boot();
        string copied = "";
        // Catches the copied text in a variable instead of the clipboard.
        play.Host.Program.CopyText = text => copied = text;
        _ = new Tester(play);
        OnWorker(() => Log.Error("The stairs are missing."));
        play.For(0.1f);
        Assert.Equal("The stairs are missing.", play.Ui.Read("error/panel/message"));
        Assert.Equal(0, GameTime.Scale);

        play.Ui.Click("buttons/copy");
        Assert.StartsWith("Details: \nAppId: ", copied);
        Assert.Contains("\nLogType: Error\nLogMessage: The stairs are missing.\n", copied);

        play.Ui.Click("buttons/report");
        // The report form lets time run while it is open. Closing it stops time again, since the
        // error itself has not been dealt with.
        Assert.Equal(1, GameTime.Scale);
        play.Ui.Click("reporter/panel/name");
        play.Ui.Type("s");
        Assert.Equal("Guests", play.Service<PlayerSettings>().GetString(ErrorService.REPORTER_NAME_KEY));
        play.Ui.Click("reporter/panel/head/close");
        Assert.Equal(0, GameTime.Scale);
        play.Ui.Click("buttons/continue");
        Assert.Null(play.Ui.TryFind("error/panel"));
        Assert.Equal(1, GameTime.Scale);

        // Calls the service directly from many threads, so the flood is not listed in
        // play.Problems. Of the 10,000 errors 100 are kept; the bound of 1000 below ends the loop
        // if the popup would not go away.
        OnWorker(() => Parallel.For(0, 10_000, i => play.Service<ErrorService>().HandleEngineLog($"flood {i}", "", LogKind.Error)));
        play.For(0.1f);
        int shown = 0;
        for (; shown < 1000 && play.Ui.TryFind("error/panel") != null; shown++) play.Ui.Click("buttons/continue");
        Assert.Equal(100, shown);
        Assert.Equal(["The stairs are missing."], play.Problems);
        play.Problems.Clear();
    }

    private static void OnWorker(Action work)
    {
        var worker = new Thread(() => work());
        worker.Start();
        worker.Join();
    }
}
