/*
 * Drives the game's services as a player's actions would and checks what analytics tells about it,
 * without the test reporting anything itself. Start initialises the analytics and then the
 * reports, and has to run before the actions that are to be told. The first test reads the
 * collected breadcrumbs at the end, the second listens to the log while the game's clock is moved.
 */
using Engine.Diagnostics;
using R3;
using Talvik.Analytics;
using Talvik.Encounters;
using Talvik.Player;
using Talvik.Reports;
using Talvik.Run;
using Talvik.Saves;
using Talvik.Settings;
using Talvik.Time;
using Talvik.Worlds;

namespace Game.Tests.Startup;

public class GameReportTests
{
    [Fact]
    public void The_game_reports_by_itself_what_the_player_does()
    {
        using var play = Play.Scene("hub");
        var reports = Start(play);
        var realms = play.Service<DungeonService>();
        var rooms = play.Service<EncounterService>();
        var settings = play.Service<SettingsService>();

        realms.SetCurrentLevel(play.Service<WorldDefinitionDatabase>().GetValue("crypt")!.DungeonDefinition, null);
        realms.DungeonStarted(realms.CurrentDungeon);
        // This call leaves no line of its own: the first game_action told is the change to 1.5
        // after it.
        settings.SetGameSpeed(1);
        settings.SetGameSpeed(1.5f);
        // Entering a branch turns the path in later reports from main_path to explore_path, as the
        // auto play line shows.
        var sidePath = new EncounterConfig();
        sidePath.SetIsBranch(true);
        rooms.SetEncounter(sidePath, startNewEncounter: true);
        rooms.SetEncounterLoadingComplete();
        settings.SetAutoPlayActive(true);
        realms.DungeonFinished(cleared: true);
        play.Service<IPlayerService>().AddPlayerXp(110, updateSave: false);

        // A line reads "number: name [details]", so what stands before the first " [" is compared
        // for the order and the rest is searched for single values.
        string[] told = reports.GetBreadcrumbs().Split('\n', StringSplitOptions.RemoveEmptyEntries);
        Assert.Equal(["0: daily_challenges_assigned", "1: game_start", "2: game_action", "3: game_action", "4: game_end", "5: level_up"],
            told.Select(line => line.Split(" [")[0]));
        Assert.Contains(
            "realm_id: crypt,realm_name: crypt,realm_level: 0,party: [bruna, pim, odell],realm_time_played: 0,realm_path: main_path",
            told[1]);
        Assert.Contains("realm_action_context: speed_play x1.5", told[2]);
        Assert.Contains("realm_action_context: auto_play_on", told[3]);
        Assert.Contains("realm_path: explore_path", told[3]);
        Assert.Contains("success: victory", told[4]);
        Assert.Contains("level_value: 1", told[5]);
    }

    [Fact]
    public void The_days_since_the_first_start_are_told_once_each()
    {
        var told = new List<string>();
        using (var play = Play.Scene("hub"))
        {
            // Listening starts before the reports do, so that the value told at the start isn't
            // missed.
            Log.Written += Listen;
            Start(play);
            var saves = play.Service<SaveService>();
            saves.Initialise([]);
            bool loaded = false;
            saves.Load().Subscribe(_ => loaded = true);
            play.WaitFor(() => loaded && told.Count > 0);
            // A second more in which the same day must not be told again.
            play.For(seconds: 1);
            // 47 hours are one full day but not yet two, so the next value is 1.
            play.Service<TimeService>().SetDebugTimeOffset(TimeSpan.FromHours(47));
            play.For(seconds: 1);
        }
        Assert.Equal(["[0]", "[1]"], told);

        void Listen(LogEntry entry)
        {
            // The entry's first line names the property and its second holds the value in
            // brackets, such as "[0]".
            if (entry.Text.StartsWith("Analytics user property: days_since_install\n", StringComparison.Ordinal))
                told.Add(entry.Text.Split('\n')[1]);
        }
    }

    private static AnalyticsGameService Start(Play play)
    {
        play.Service<AnalyticsService>().Initialise();
        var reports = play.Service<AnalyticsGameService>();
        reports.Initialise();
        return reports;
    }
}
