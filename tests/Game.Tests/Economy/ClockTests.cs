/*
 * Starts every wait on the ordinary clock, then sets that clock back 1000 days, so that each
 * deadline suddenly lies years ahead. The theory takes the jump both through a restart and in a
 * running game. Each wait must then again end within its usual length, and the challenges must be
 * the ones that were there before.
 */
using Talvik.Challenges;
using Talvik.DailyRewards;
using Talvik.Gacha;
using Talvik.Potions;
using Talvik.Time;

namespace Game.Tests.Economy;

/// <summary>What the player waits for by the computer's clock.</summary>
public class ClockTests
{
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_clock_that_stood_years_ahead_closes_nothing_for_years(bool restarts)
    {
        using var play = Play.Boot();
        var recipe = play.Asset<PotionRecipe>("recipes/health");
        play.Hold(("ember", 1), ("dust", 1), ("coin", 100));
        play.Service<PotionCraftingService>().CraftPotion(recipe, slotIndex: 0);
        play.Service<GachaService>().ShowGachaScreen();
        play.Service<GachaService>().ObserveGachaScreenModel().Now()!.FreePull!();
        play.Service<DailyRewardService>().ShowDailyRewardScreen();
        play.Service<DailyRewardService>().ObserveDailyRewardScreenModel().Now()!.Rewards[0].OnClaim!();
        // Read before the jump, because the comparison at the end has to show that no other
        // challenges were dealt.
        string[] challenges = Challenges();
        if (restarts) play.Restart(after: TimeSpan.FromDays(-1000));
        else play.MoveClock(-1000 * 24 * 3600);
        play.Frame();

        play.Service<DailyChallengeService>().ShowDailyChallengeScreen();
        var board = play.Service<DailyChallengeService>().ObserveDailyChallengeScreenModel().Now()!;
        var brew = play.Service<PotionCraftingService>().ObservePotionSlots().Now()[0];
        AssertOpensWithin(TimeSpan.FromSeconds(recipe.BrewingTime), brew.Deadline!.Value);
        AssertOpensWithin(TimeSpan.FromMinutes(10), play.Service<GachaService>().ObserveFreeGachaRechargeTime().Now());
        AssertOpensWithin(TimeSpan.FromDays(1), play.Service<DailyRewardService>().ObserveNextRewardAvailable().Now());
        AssertOpensWithin(TimeSpan.FromDays(1), board.DailyChallengeExpiry);
        AssertOpensWithin(TimeSpan.FromDays(7), board.WeeklyChallengeExpiry);
        Assert.Equal(challenges, Challenges());

        string[] Challenges() =>
            [.. play.Service<DailyChallengeService>().ObserveChallengeStates().Now().Keys.Select(static challenge => challenge.Id)];
        // The range has two ends: a deadline already past fails as well as one too far off. Left
        // alone, the free locker's ten minutes would come out here as 1000 days and ten minutes.
        void AssertOpensWithin(TimeSpan longest, DateTime opens) =>
            Assert.InRange(opens - play.Service<TimeService>().Now, TimeSpan.Zero, longest);
    }
}
