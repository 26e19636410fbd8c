/*
 * Checks how the game clock scales time, finds the start of a week and keeps a debug offset in a
 * save. The tests open a PlayerGame, then let Start build and initialize a TimeService over a
 * config that they hold themselves.
 */
using Engine.Loop;
using R3;
using Talvik.Build;
using Talvik.Common.Maths;
using Talvik.Config;
using Talvik.Saves;
using Talvik.Time;

namespace Game.Tests.App;

public class TimeServiceTests
{
    [Fact]
    public void The_pace_is_the_product_of_all_who_set_it()
    {
        using var game = new PlayerGame();
        var time = Start(new ConfigService(new DefaultConfig()));
        // Begins at a pace no assertion expects, so a subscription that stays silent cannot pass
        // for a pace of 0.
        float heard = -1;
        time.TimeScale.Subscribe(scale => heard = scale);
        // The factor stays registered through the pause: the product is 0 while paused, and 2
        // again afterwards without being added anew.
        time.TimeScaleFactor.AddFactor("speed", new MultipleSourceFactor.FactorData(this, 2));
        time.PauseGame();
        Assert.Equal((0, 0, true), (heard, GameTime.Scale, time.IsPaused));
        time.ResumeGame();
        Assert.Equal((2, 2, false), (heard, GameTime.Scale, time.IsPaused));
    }

    [Theory] // the game starts on a Tuesday, the first of January 2030
    [InlineData(0, DayOfWeek.Monday, "2029-12-31")]
    [InlineData(5, DayOfWeek.Monday, "2029-12-31")]
    [InlineData(6, DayOfWeek.Monday, "2030-01-07")]
    [InlineData(0, DayOfWeek.Sunday, "2029-12-30")]
    [InlineData(0, DayOfWeek.Saturday, "2029-12-29")]
    public void A_week_starts_on_its_latest_first_day(int daysLater, DayOfWeek firstDay, string expected)
    {
        using var game = new PlayerGame();
        var time = Start(new ConfigService(new DefaultConfig()));
        // Five days on is Sunday, 6 January, still in the week of 31 December; six days on is
        // itself a Monday and starts the next week.
        time.SetDebugTimeOffset(TimeSpan.FromDays(daysLater));
        Assert.Equal(expected, $"{time.StartOfWeek(firstDay):yyyy-MM-dd}");
    }

    [Fact]
    public void A_moved_clock_is_kept_only_for_testers()
    {
        using var game = new PlayerGame();
        var config = new ConfigService(new DefaultConfig());
        var time = Start(config);
        time.SetDebugTimeOffset(TimeSpan.FromHours(1));
        var save = new SaveData();
        time.GetSaveData(save);
        Assert.Equal(TimeSpan.FromHours(1), save.DebugTimeSaveData!.TimeOffset);

        // Both services share this config object, so the one already running also stops writing
        // its offset, while the new one ignores the saved hour.
        config.UpsertConfig(new BuildConfig { PresentationMode = true });
        var shown = Start(config);
        shown.LoadSaveData(save);
        Assert.Equal(TimeSpan.Zero, shown.DebugTimeOffset);
        save = new SaveData();
        time.GetSaveData(save);
        Assert.Null(save.DebugTimeSaveData);
    }

    private static TimeService Start(IConfigService config)
    {
        var time = new TimeService(config);
        time.Initialize();
        return time;
    }
}
