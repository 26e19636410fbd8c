/*
 * Tests daily challenges, the weekly chests they lead to, the reminder and the daily gift in a
 * booted game, partly through the buttons and partly through the screen models. Progress is made
 * by raising tracker values directly rather than by playing, and time moves by restarts or a debug
 * offset. The helpers at the end read the current models, fulfil and claim what is open, and
 * report how much was really paid. Several tests invoke claim callbacks repeatedly, since a reward
 * must be paid once however often it is asked for.
 */
using Engine.Ui;
using R3;
using Talvik.Challenges;
using Talvik.Counters;
using Talvik.DailyRewards;
using Talvik.Inventory;
using Talvik.Time;
using Talvik.Tutorials;

namespace Game.Tests.Economy;

/// <summary>Every game here starts on a Tuesday at noon. Days end at midnight, weeks on Monday.</summary>
public class ChallengeTests
{
    [Fact]
    public void A_challenge_counts_from_its_assignment_and_is_paid_once()
    {
        using var play = Play.Boot();
        Assert.Null(play.Ui.TryFind("stickers/challenges")); // a first evening has no clocks
        play.Service<FtueService>().DebugCompleteTutorial(play.Asset<TutorialDefinition>("tutorials/errands"));
        play.Frame();
        play.Ui.Click("stickers/challenges");
        play.For(1);
        Assert.StartsWith("Open a locker. Any locker. Go on.", play.Ui.Read("note-1"));
        Assert.Null(play.Ui.TryFind("note-1/claim"));
        Assert.Equal("5 to do", play.Ui.Read("board/open"));

        // Four openings against a target of one: the display must stop at 1 /1.
        play.Service<ValueTrackerService>().UpdateValue(TrackerKeyConstants.OpenLockerAny, 4);
        play.Frame();
        Assert.Equal(("1 /1", "4 to do"), (play.Ui.Read("note-1/count"), play.Ui.Read("board/open")));
        // The callback is taken from the model before the claim, so that it can be invoked again
        // once the challenge has been paid.
        var claimAgain = Screen(play).DailyChallenges[0].OnClaimClicked!;
        int coins = Coins(play);
        play.Ui.Click("note-1/claim");
        play.Ui.Click("challenges/back"); // while the note still drops
        play.For(0.5f);
        Assert.Equal(coins + 100, Coins(play));
        claimAgain();
        // The claimed row has left the list, so index 0 is now another challenge, whose target is
        // not reached.
        Screen(play).DailyChallenges[0].OnClaimClicked!(); // the next one is not done
        Assert.Equal(coins + 100, Coins(play));

        play.Restart();
        play.Ui.Click("stickers/challenges");
        play.For(1);
        Assert.Equal(("Challenges done: 1", 4), (play.Ui.Read("week/count"), Screen(play).DailyChallenges.Count));
    }

    [Fact]
    public void A_finished_challenge_is_counted_in_the_courtyard_whatever_else_calls()
    {
        using var play = Play.Boot();
        play.Service<FtueService>().DebugCompleteTutorial(play.Asset<TutorialDefinition>("tutorials/errands"));
        play.TeachSquad();
        play.Give("coin", 5000);
        play.Give("level-notes", 50);
        play.Service<ValueTrackerService>().UpdateValue(TrackerKeyConstants.OpenLockerAny, 4);
        play.For(1);
        // The coins and notes make a level-up possible, so the sign has other advice to give while
        // the badge must still count the finished challenge.
        Assert.StartsWith("Level up", play.Ui.Read("signs/next"));
        Assert.Equal("1", play.Ui.Read("stickers/challenges/badge"));
    }

    [Fact]
    public void One_claim_brings_all_that_is_due_on_one_page()
    {
        using var play = Play.Boot();
        int coins = Coins(play);
        // Three of the five are fulfilled and a single button is clicked, yet all three must be
        // paid, leaving two rows.
        FulfilAndClaim(play, challenges: 3);
        Assert.Equal(2, Screen(play).DailyChallenges.Count);
        Assert.Contains($"x{Coins(play) - coins} Coins", play.Ui.Read("reward-summary"));
        play.Visit("reward-summary/stage/continue");
        Assert.Null(play.Ui.TryFind("reward-summary"));
    }

    [Fact]
    public void A_chest_of_the_week_opens_before_the_player_after_what_the_challenge_promised()
    {
        using var play = Play.Boot();
        int coins = Coins(play);
        FulfilAndClaim(play);
        // The chest's 300 coins are already in the inventory while the first page is still
        // showing, so they are taken off: a gain of 800 would have to read x500 here.
        Assert.Contains($"x{Coins(play) - coins - 300} Coins", play.Ui.Read("reward-summary"));
        play.Visit("reward-summary/stage/continue");
        Assert.NotNull(play.Ui.TryFind("locker-opening"));
        play.For(5);
        Assert.Contains("x300 Coins", play.Ui.Read("reward-summary"));
        Assert.Contains("5 challenges", play.Ui.Read("reward-summary/reason"));
    }

    [Fact]
    public void The_week_keeps_its_claims_over_nights_and_restarts_until_monday()
    {
        using var play = Play.Boot();
        FinishToday(play);
        Assert.Equal("Claimed Active Inactive Inactive", Stages(play)); // with the challenges that led there
        int coins = Coins(play);
        // Claims every stage, both the one already paid and those not yet reached. None may add
        // coins.
        foreach (var stage in Screen(play).WeeklyChallengeStages) stage.OnClaimClicked!();
        Assert.Equal(coins, Coins(play));

        // Tuesday plus three days is Friday, still within the same week.
        play.Restart(after: TimeSpan.FromDays(3));
        // The second day's.
        Assert.Equal(play.Asset<DailyChallenge>("challenges/lockers").Description, Screen(play).DailyChallenges[0].Objective);
        Assert.Equal("Claimed Active Inactive Inactive", Stages(play));

        // Three more days on top of the restart's three lead from Friday to Monday, where the week
        // begins anew.
        SetClock(play, days: 3); // the game is left running
        Assert.Equal(("Active Inactive Inactive Inactive", 0), (Stages(play), Screen(play).WeeklyChallengeProgress));
    }

    [Fact]
    public void A_month_with_restarts_and_a_clock_set_back_brings_each_day_once()
    {
        using var play = Play.Boot();
        // The fixed seed makes the restarts fall on the same days in every run.
        var chance = new Random(1);
        int gifts = 0, challenges = 0;
        for (int day = 0; day < 30; day++)
        {
            // Each day is visited, left for two days earlier and visited again; day 5 gives 5, 3,
            // 5. Only the first visit to a new day may pay.
            foreach (int wrongBy in (int[])[0, -2, 0])
            {
                SetClock(play, day + wrongBy);
                challenges += FinishToday(play);
                gifts += TakeGift(play) ? 1 : 0;
            }
            if (chance.Next(8) == 0) play.Restart();
        }
        // Thirty days bring one gift and five challenges each, hence 30 and 150.
        Assert.Equal((30, 150), (gifts, challenges));
    }

    [Fact]
    public void The_reminder_comes_four_hours_before_the_end_unless_all_is_done()
    {
        using var play = Play.Boot();
        var service = play.Service<DailyChallengeService>();
        // From noon to midnight is twelve hours, less four makes eight. The lower bound leaves
        // room for the time that booting takes.
        Assert.InRange(Assert.Single(service.ScheduleNotifications()).DelayInSeconds, 7.9 * 3600, 8 * 3600);
        FinishToday(play);
        Assert.Empty(service.ScheduleNotifications());
    }

    [Theory]
    [InlineData(0, "Day 1")]
    [InlineData(99, "Day 2")] // a round that has become shorter since
    public void The_due_gift_claims_itself_and_only_then_can_the_calendar_be_closed(int savedDay, string due)
    {
        using var play = Play.Boot(save: $$"""{ "version": 1, "dailyReward": { "currentDay": {{savedDay}} } }""");
        play.Service<FtueService>().DebugCompleteAlltutorials();
        play.For(0.5f);
        // The calendar may have opened by itself; the sticker is needed only if it has not.
        if (play.Ui.TryFind("daily-gift") == null) play.Ui.Click("stickers/gift");
        play.For(1.2f);
        Assert.Null(play.Ui.TryFind("daily-gift/panel/close"));
        // Joins the texts of all labels beside "today", so the due day has to be the last of them.
        Assert.EndsWith(due, string.Join(' ', play.Ui.Find("today").Parent!.GetAllBelow<Label>().Select(static label => label.Text)));

        // Nothing is clicked to claim: the reward page has to appear within six seconds on its
        // own.
        play.Until(() => play.Ui.TryFind("reward-summary/stage/continue") != null, seconds: 6);
        play.For(2);
        play.Ui.Click("reward-summary/stage/continue");
        play.For(1);
        play.Ui.Click("stickers/gift");
        play.For(4);
        // The game began at noon and little time has passed, so just under twelve hours remain
        // until midnight.
        Assert.Matches(@"^11h 5\dm$", play.Ui.Read("daily-gift/panel/head/timer"));
        play.Ui.Click("daily-gift/panel/close");
    }

    private static int Coins(Play play) =>
        play.Service<InventoryService>().GetItemQuantity(play.Asset<InventoryItemDefinition>("items/coin"));

    private static string Stages(Play play) => string.Join(' ', Screen(play).WeeklyChallengeStages.Select(static stage => stage.State));

    /// <summary>
    /// The offset replaces the one set before rather than adding to it, and the frame lets the game
    /// react to the new time.
    /// </summary>
    private static void SetClock(Play play, int days)
    {
        play.Service<TimeService>().SetDebugTimeOffset(TimeSpan.FromDays(days));
        play.Frame();
    }

    /// <summary>
    /// Shows the screen on each call before reading its model, so rows fetched after a claim no
    /// longer hold what was claimed.
    /// </summary>
    private static DailyChallengeScreenModel Screen(Play play)
    {
        play.Service<DailyChallengeService>().ShowDailyChallengeScreen();
        return Now(play.Service<DailyChallengeService>().ObserveDailyChallengeScreenModel())!;
    }

    /// <returns>How many challenges were claimed.</returns>
    private static int FinishToday(Play play)
    {
        // The keys are copied first, because raising a tracker can change the states while they
        // are being walked.
        foreach (var challenge in Now(play.Service<DailyChallengeService>().ObserveChallengeStates()).Keys.ToArray())
            play.Service<ValueTrackerService>()
                .UpdateValue(((DailyChallengeObjective)challenge.Objective).Key, challenge.Objective.TargetValue);
        var open = Screen(play).DailyChallenges;
        foreach (var row in open) row.OnClaimClicked!();
        // Claimed rows disappear, so the difference is what was paid: 5 - 0 on a new day, 0 - 0 on
        // a second visit.
        return open.Count - Screen(play).DailyChallenges.Count;
    }

    /// <returns>Whether a gift was paid, when every day of the calendar tried to claim twice.</returns>
    private static bool TakeGift(Play play)
    {
        var gifts = play.Service<DailyRewardService>();
        int claims = 0;
        // Subscribing delivers the current value at once; Skip(1) drops it, so only changes caused
        // by the claims below are counted.
        using var watch = gifts.ObserveNextRewardAvailable().Skip(1).Subscribe(_ => claims++);
        gifts.ShowDailyRewardScreen();
        var days = Now(gifts.ObserveDailyRewardScreenModel())!.Rewards;
        foreach (var day in days.Concat(days)) day.OnClaim!();
        Assert.InRange(claims, 0, 1);
        return claims == 1;
    }

    /// <summary>
    /// Works only for streams that deliver a value during Subscribe. Any other yields the type's
    /// default, as the subscription ends immediately.
    /// </summary>
    private static T Now<T>(Observable<T> stream)
    {
        T value = default!;
        stream.Subscribe(latest => value = latest).Dispose();
        return value;
    }

    /// <summary>
    /// Clicks a single claim button and leaves the reward summary open for the caller to read.
    /// Without a count, every assigned challenge is fulfilled.
    /// </summary>
    private static void FulfilAndClaim(Play play, int challenges = int.MaxValue)
    {
        foreach (var (challenge, _) in Now(play.Service<DailyChallengeService>().ObserveChallengeStates()).Take(challenges).ToArray())
            play.Service<ValueTrackerService>().UpdateValue(((DailyChallengeObjective)challenge.Objective).Key, challenge.Objective.TargetValue);
        play.Service<DailyChallengeService>().ShowDailyChallengeScreen();
        play.For(1);
        play.Visit("note-2/claim");
        play.For(2);
    }
}
