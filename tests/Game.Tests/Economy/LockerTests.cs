/*
 * Tests the lockers from the hall's doors to the screens that present what was won. Tests with
 * Play.Boot click through the interface, while those with Play.Services call GachaService and read
 * its models directly. A pull starts a sequence of reward screens, each of which waits for
 * DismissClicked, so several tests subscribe to those screens and dismiss them at once. What the
 * first openings give differs from the ordinary tables, and some tests therefore set a table with
 * OverrideNextLootTable or spend the first opening beforehand.
 */
using Engine.Input;
using Engine.Ui;
using R3;
using Talvik.Counters;
using Talvik.Gacha;
using Talvik.Loot;
using Talvik.Rewards;
using Talvik.Roster;
using Talvik.Screens.Economy;
using Talvik.SkillTree;

namespace Game.Tests.Economy;

public sealed class LockerTests
{
    [Fact]
    public void The_free_locker_opens_by_a_click_and_counts_down_to_its_next_opening_across_a_restart()
    {
        using var play = Play.Boot();
        OpenHall(play);
        Assert.Equal("Ready", play.Ui.Read("free/time"));
        Assert.NotNull(play.Ui.TryFind("free/open/badge"));
        play.Visit("free/odds");
        Assert.Equal("100 %", play.Ui.Read("odds/list/odds-tile"));
        play.Visit("odds/panel/close");

        int coins = play.Held("coin");
        play.Visit("free/open");
        Assert.True(play.Held("coin") > coins);
        // One opening counts twice: under the locker's own key and under the key shared by all
        // lockers.
        Assert.Equal((1, 1), (play.Counted("openLockerLostProperty"), play.Counted("openLockerAny")));

        play.Restart(after: TimeSpan.FromMinutes(5));
        OpenHall(play);
        // Of the ten minutes five have passed, and the frames played since the opening take a
        // little more, so the label already stands below 5m. The seconds are left open.
        Assert.StartsWith("Available in 4m ", play.Ui.Read("free/time"));
        Assert.False(play.CanClick("free/open"));
        Assert.Null(play.Ui.TryFind("free/open/badge"));

        // Another 300 seconds cover whatever is left, and the next frame lets the open screen take
        // it up.
        play.MoveClock(300);
        play.Frame();
        Assert.True(play.CanClick("free/open"));
        play.Visit("lockers/back");
        Assert.Null(play.Ui.TryFind("lockers/stage"));
    }

    [Fact]
    public void The_very_first_free_locker_brings_brunas_next_rank()
    {
        using var play = Play.Services();
        var (lockers, heroes, bruna) = (play.Service<GachaService>(), play.Service<CharacterService>(),
            play.Asset<CharacterConfig>("characters/bruna"));
        Assert.False(heroes.CanRankUpCharacter(bruna));
        lockers.PullGacha(play.Asset<TimedGachaContainerDefinition>("lockers/free"));
        Assert.True(heroes.CanRankUpCharacter(bruna));
        int tokens = heroes.State(bruna).Tokens;
        lockers.PullGacha(play.Asset<TimedGachaContainerDefinition>("lockers/free"));
        // The second pull comes from the ordinary contents: it may bring Bruna up to four tokens
        // or none, but not the first gift again.
        Assert.InRange(heroes.State(bruna).Tokens - tokens, 0, 4);
    }

    /// <summary>They had to find her in the album, and remember why.</summary>
    [Fact]
    public void Whoever_gets_a_rank_out_of_a_locker_goes_on_to_it_from_the_rewards()
    {
        using var play = Play.Boot();
        var rewards = play.Service<RewardService>();
        play.Service<SkillTreeService>().LearnSupercharge(play.Student("bruna")); // that would come first
        OpenHall(play);
        // These three kinds of screen close themselves as soon as they appear; null means that no
        // such screen is shown. The summary has no such subscription, so it stays open for the
        // click below.
        using var chests = rewards.ObserveChestAnimationModel().Subscribe(static screen => screen?.DismissClicked!());
        using var tokens = rewards.ObserveCharacterTokenAwardModel().Subscribe(static screen => screen?.DismissClicked!());
        using var unlocks = rewards.ObserveCharacterUnlockModel().Subscribe(static screen => screen?.DismissClicked!());
        play.Ui.Click("free/open");
        play.Until(() => play.Ui.TryFind("reward-summary/grow") != null, seconds: 10);
        play.For(2);
        Assert.Equal("Rank up Bruna", play.Ui.Read("reward-summary/grow"));
        play.Visit("reward-summary/grow");
        Assert.True(play.CanClick("rank-up/stage/confirm"));
    }

    /// <summary>Who comes home is a shape, and Bruna's tokens and the coins are as certain.</summary>
    [Fact]
    public void The_very_first_free_locker_lists_what_it_will_give()
    {
        using var play = Play.Services();
        var lockers = play.Service<GachaService>();
        lockers.ShowGachaPopupScreen(play.Asset<GachaContainerDefinition>("lockers/free"));
        var listed = lockers.ObserveGachaPopupModel().Now()!.TableEntries;
        // All three rows are certain, and only the first hides what it is. The icon checked below
        // still has to be that of Kez.
        Assert.Equal([(true, 1f), (false, 1f), (false, 1f)], listed.Select(static tile => (tile.HideReward, tile.DropRate!.Value)));
        Assert.Equal(play.Student("kez").Icon, listed[0].Icon);

        // Its door shows the same: a ticket that comes once in fifty times would be a false promise.
        lockers.ShowGachaScreen();
        Assert.Equal(["items/token", "items/coin"], lockers.ObserveGachaScreenModel().Now()!.FreeGachaRewards.Select(static icon => icon.Name));
    }

    [Theory]
    [InlineData("lockers/free", 0, "kez")]
    [InlineData("lockers/potion", 1, "rook")]
    public void Out_of_whichever_locker_is_opened_first_somebody_comes_home(string locker, int wins, string newcomer)
    {
        using var play = Play.Services();
        var (lockers, heroes) = (play.Service<GachaService>(), play.Service<CharacterService>());
        heroes.AddTokens(play.Asset<CharacterConfig>("characters/rook"), 4, updateSave: false); // Sir Rattle has them
        play.Service<ValueTrackerService>().UpdateValue(TrackerKeyConstants.CompleteRealmHauntedManor, wins);
        for (int opened = 0; opened < 2; opened++)
        {
            int missing = heroes.FindMissing().Count;
            lockers.PullGacha(play.Asset<GachaContainerDefinition>(locker));
            // The first opening must bring exactly one newcomer and the second none, so the gift
            // cannot repeat itself.
            Assert.Equal(missing - (opened == 0 ? 1 : 0), heroes.FindMissing().Count);
        }
        Assert.True(heroes.State(play.Asset<CharacterConfig>($"characters/{newcomer}")).Unlocked);
    }

    /// <summary>Who has once been able to pay for a locker finds it there for good, and reads only the first time that it is new.</summary>
    [Fact]
    public void A_locker_stands_in_the_hall_from_the_first_visit_on_which_it_can_be_paid_for()
    {
        using var play = Play.Boot();
        // One short of each price: 250 coins for the Potion Locker, 50 gems or a ticket for the
        // Star Locker. Hold sets an amount and does not add to it.
        play.Hold(("coin", 249), ("gem", 49), ("ticket", 0));
        Assert.Equal("", Visit());
        play.Hold(("coin", 250));
        Assert.Equal("Potion Locker New!", Visit());
        // The coins are gone again, yet the Potion Locker has to keep its place and merely lose
        // its mark.
        play.Hold(("coin", 0), ("ticket", 1));
        Assert.Equal("Star Locker New! Potion Locker", Visit());
        play.Restart();
        // Both doors and the lost marks must come through the save, since neither the coins nor a
        // new visit would explain them.
        Assert.Equal("Star Locker Potion Locker", Visit());
        play.Hold(("coin", 400));
        Assert.Equal("Star Locker Athlete Locker Musician Locker Nerd Locker Rebel Locker Potion Locker", Visit()); // too many to call new

        string Visit()
        {
            // Only active doors count, and they are read before the hall is left. The names come
            // in the order in which the scene yields them.
            OpenHall(play);
            string doors = string.Join(' ', play.Loop.Scenes.FindAll<GachaContainerViewModel>().Where(static door => door.Object.Active)
                .Select(static door => door.Model!.Name + (door.Object.Find("new")!.Active ? " New!" : "")));
            play.Visit("lockers/back");
            return doors;
        }
    }

    [Fact]
    public void Clicks_on_the_summarys_continue_that_come_too_late_buy_no_locker()
    {
        using var play = Play.Boot();
        play.Hold(("coin", 5000), ("gem", 500));
        OpenHall(play);
        var (lockers, potions) = (play.Service<GachaService>(), play.Asset<PremiumGachaContainerDefinition>("lockers/potion"));
        lockers.OverrideNextLootTable(potions.LootTable); // or somebody would come home first
        lockers.PullGacha(potions);
        play.Until(() => play.Ui.TryFind("reward-summary/stage/continue") != null, seconds: 30);
        play.For(2);
        var place = play.Ui.Get<Button>("reward-summary/stage/continue").Rect.Centre;
        // The pointer stays here for the rest of the test, so later presses land on whatever
        // appears where the button was. The coins and gems held could pay for a locker there.
        play.Ui.MoveTo(new Vector2(place.X, place.Y));

        // Each wait runs from the press before it, so the presses fall at about 0, 0.7, 1.7, 1.8
        // and 2.8 seconds. Only the last may open a second locker; the four before it must leave
        // the count at 1.
        foreach (var (wait, opened) in ((float, int)[])[(0, 1), (0.7f, 1), (1, 1), (0.1f, 1), (1, 2)])
        {
            play.For(wait);
            play.Press(ControlPaths.PointerButton);
            Assert.Equal(opened, play.Counted("openLockerAny"));
        }
    }

    [Fact]
    public void A_locker_that_was_looked_into_is_no_longer_new()
    {
        using var play = Play.Boot();
        play.Hold(("coin", 250), ("gem", 0), ("ticket", 0));
        OpenHall(play);
        Assert.NotNull(play.Ui.TryFind("paid/paid-door/new"));
        // Looking at the odds is enough to take the mark away; nothing is bought here.
        play.Visit("paid/paid-door/odds");
        play.Visit("odds/panel/close");
        Assert.Null(play.Ui.TryFind("paid/paid-door/new"));
    }

    /// <summary>
    /// With both in hand the ticket goes and the gems stay. Without a ticket 50 gems are taken, 60
    /// - 50 = 10, and with 49 nothing is taken and nothing opens.
    /// </summary>
    [Theory]
    [InlineData(2, 60, true, 1, 60)]
    [InlineData(0, 60, true, 0, 10)]
    [InlineData(0, 49, false, 0, 49)]
    public void The_star_locker_takes_a_ticket_or_else_gems(int tickets, int gems, bool opens, int ticketsLeft, int gemsLeft)
    {
        using var play = Play.Services();
        var lockers = play.Service<GachaService>();
        play.Hold(("ticket", tickets), ("gem", gems));
        lockers.OverrideNextLootTable(play.Asset<LootTableDefinition>("loot/lockers/first-locker"));
        lockers.ShowGachaScreen();

        var star = lockers.ObserveGachaScreenModel().Now()!.Containers[0];
        star.OnBuy!();

        Assert.False(star.ShowOwned);
        Assert.Equal((ticketsLeft, gemsLeft), (play.Held("ticket"), play.Held("gem")));
        // A running reward sequence is the sign that the purchase went through.
        Assert.Equal(opens, lockers.ObserveRewardSequenceInProgress().Now());
    }

    [Fact]
    public void An_opening_shows_the_locker_then_tokens_then_the_summary_and_an_override_lasts_for_that_opening_only()
    {
        using var play = Play.Services();
        var (lockers, rewards) = (play.Service<GachaService>(), play.Service<RewardService>());
        var potions = play.Asset<PremiumGachaContainerDefinition>("lockers/potion");
        var shown = new List<RewardScreenModel>();
        // The three streams become one list in the order of appearance. OfType drops the nulls
        // that they send while no screen is shown.
        using var watch = Observable.Merge(
            rewards.ObserveChestAnimationModel().OfType<ChestAnimationModel?, RewardScreenModel>(),
            rewards.ObserveCharacterTokenAwardModel().OfType<CharacterTokenAwardScreenModel?, RewardScreenModel>(),
            rewards.ObserveRewardsModel().OfType<RewardSummaryModel?, RewardScreenModel>()).Subscribe(shown.Add);

        lockers.OverrideNextLootTable(play.Asset<LootTableDefinition>("loot/lockers/first-locker"));
        lockers.PullGacha(play.Asset<PremiumGachaContainerDefinition>("lockers/star"));
        // Pulled while the first locker's screens are still waiting, so its own screens have to
        // queue behind them.
        lockers.PullGacha(potions);
        // Dismissing a screen adds the next one to the list, so Count has to be read afresh each
        // round; foreach would throw when the list grows.
        for (int i = 0; i < shown.Count; i++)
        {
            Assert.True(lockers.ObserveRewardSequenceInProgress().Now());
            shown[i].DismissClicked!();
        }

        // The overriding table brings a token screen. The second opening has none, which shows
        // that it used its own table again.
        Assert.Equal(
            ["ChestAnimationModel", "CharacterTokenAwardScreenModel", "RewardSummaryModel", "ChestAnimationModel", "RewardSummaryModel"],
            shown.Select(screen => screen.GetType().Name));
        Assert.False(lockers.ObserveRewardSequenceInProgress().Now());
        Assert.Equal(10, play.Service<CharacterService>().State(play.Asset<CharacterConfig>("characters/bruna")).Tokens);
    }

    [Fact]
    public void Badge_and_reminder_follow_the_free_locker_and_only_a_ticket_raises_the_badge_too()
    {
        using var play = Play.Services();
        var lockers = play.Service<GachaService>();
        Assert.True(lockers.ObserveCtaModel().Now().Visible);
        // The free locker is ready, so there is a badge and nothing to be reminded of.
        Assert.Empty(lockers.ScheduleNotifications());

        lockers.ShowGachaScreen();
        lockers.ObserveGachaScreenModel().Now()!.FreePull!();
        play.Hold(("coin", 4000), ("gem", 500), ("ticket", 0)); // levels need coins
        // Leaves 90.7 of the 600 seconds, and the reminder is expected at 90: the fraction is cut
        // off, not rounded up. Coins and gems that would pay for a locker must not raise the badge
        // meanwhile.
        play.MoveClock(600 - 90.7);
        Assert.False(lockers.ObserveCtaModel().Now().Visible);
        Assert.Equal(90, Assert.Single(lockers.ScheduleNotifications()).DelayInSeconds);

        play.Hold(("ticket", 1));
        Assert.True(lockers.ObserveCtaModel().Now().Visible);
    }

    [Fact]
    public void After_a_star_locker_without_a_newcomer_the_next_one_is_certain_and_the_summary_says_so()
    {
        using var play = Play.Services();
        var star = play.Asset<PremiumGachaContainerDefinition>("lockers/star");
        var (lockers, heroes, rewards) = (play.Service<GachaService>(), play.Service<CharacterService>(), play.Service<RewardService>());
        string promise = "";
        using var chests = rewards.ObserveChestAnimationModel().Subscribe(static screen => screen?.DismissClicked!());
        using var tokens = rewards.ObserveCharacterTokenAwardModel().Subscribe(static screen => screen?.DismissClicked!());
        using var unlocks = rewards.ObserveCharacterUnlockModel().Subscribe(static screen => screen?.DismissClicked!());
        using var summaries = rewards.ObserveRewardsModel().Subscribe(screen =>
        {
            // Only a summary that makes the promise is noted. The null that follows a dismissed
            // screen fails the comparison and so cannot wipe the note.
            if (screen?.Reason.EndsWith("Promised.", StringComparison.Ordinal) == true) promise = screen.Reason;
            screen?.DismissClicked!();
        });
        lockers.PullGacha(star); // the first of all brings somebody anyway

        int misses = 0;
        for (int opened = 0; opened < 60; opened++)
        {
            // Each round starts with a roster as in a new game, so that somebody is always
            // missing. The locker's memory of the last miss has to outlast this.
            heroes.LoadSaveData(null);
            lockers.ShowGachaPopupScreen(star);
            bool isCertain = lockers.ObserveGachaPopupModel().Now()!.TableEntries[0] is { HideReward: true, DropRate: 1 };
            // Here the promise still belongs to the round before: the popup must show a certain,
            // hidden first row exactly when the last summary announced one.
            Assert.Equal(promise.Length > 0, isCertain);
            // Taken before the pull, since whoever is unlocked by it would no longer be listed.
            // The promise is emptied at the same point because the subscription above only ever
            // sets it.
            var missing = heroes.FindMissing();
            promise = "";
            lockers.PullGacha(star);
            // Tokens for a missing hero count as a hit too, not only an unlocking.
            bool isMiss = !missing.Exists(hero => heroes.State(hero) is { Unlocked: true } or { Tokens: > 0 });
            Assert.Equal(isMiss, promise.Length > 0);
            Assert.False(isCertain && isMiss);
            if (isMiss) misses++;
        }
        // A miss is always followed by a certain opening, so 60 openings allow 30 misses at most.
        // Without a single one the promise would never have been tested.
        Assert.InRange(misses, 1, 30);
    }

    /// <summary>
    /// Compares 2000 pulls with the odds shown; a locker that disagrees is printed in full as the
    /// failure's message.
    /// </summary>
    [Fact]
    public void Every_locker_gives_what_its_popup_promises() =>
        Assert.All(Exchanges.LockerOdds.Compare(Play.Content, pulls: 2000, seed: 1),
            locker => Assert.True(locker.Agrees, locker.ToString()));

    [Fact]
    public void Days_of_restarts_and_a_jumping_clock_give_no_reward_twice_and_lose_none() =>
        Assert.Contains("claims", Exchanges.Month.Play(Play.Content, days: 2, seed: 1));

    /// <summary>
    /// Shows the hall directly through its service and gives the screen half a second before a test
    /// reads or clicks it.
    /// </summary>
    private static void OpenHall(Play play)
    {
        play.Service<GachaService>().ShowGachaScreen();
        play.For(0.5f);
    }
}
