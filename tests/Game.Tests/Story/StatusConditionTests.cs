/*
 * Runs a quiet fight and checks when lesson conditions start to hold, and that the stop sign keeps
 * back its promise of double pay until a lesson has told of it. Each test builds its own
 * QuietFight, subscribes to a condition or reads the sign's text, then moves game time on with For
 * or Until. Subscriptions come before the change under test, so that a value sent during that
 * change is seen as well.
 */
using R3;
using Talvik.Abilities;
using Talvik.Conditions;
using Talvik.Config;
using Talvik.Stats;
using Talvik.StatusEffects;
using Talvik.Tutorials;

namespace Game.Tests.Story;

public class StatusConditionTests
{
    [Theory]
    [InlineData(4, true)]
    [InlineData(1.6f, false)]
    public void A_heros_status_is_explained_while_there_is_time_to_answer(float lasts, bool comes)
    {
        using var fight = new QuietFight();
        fight.GetReady();
        // With 4 the condition must hold at some point; with 1.6 the status is too short, and it
        // must stay false throughout.
        Assert.Equal(comes, Watch(fight, new HeroStatusCondition(), () => fight.Bruna.Stats, lasts));
    }

    /// <summary>Players saw the word, and heard a fight later what it meant.</summary>
    [Fact]
    public void That_late_stops_pay_double_is_told_before_the_first_sign_says_so()
    {
        using var fight = new QuietFight();
        fight.GetReady();
        string? sign = null;
        // Take(1) keeps the sign's words from the first moment the condition holds; later changes
        // of the sign can't overwrite them.
        using var watch = new LateStopCondition().ObserveConditionsMet().Where(static now => now).Take(1)
            .Subscribe(_ => sign = fight.Read("signs/stop/tag"));
        var chair = fight.Foe("creaky-chair");
        GreatBlows.Of(chair).First().StartChannelling(fight.Bruna.Stats);
        fight.Play.Until(() => fight.Read("signs/stop/tag") == "Stop! Double!", 4);
        // A condition that never held leaves null here, and one that came together with the new
        // words leaves "Stop! Double!", so both fail.
        Assert.Equal("Stop!", sign);
    }

    /// <summary>The first foes ask for something else, or the player is too quick for the words: then the sign has to wait for them.</summary>
    [Fact]
    public void No_sign_says_that_late_stops_pay_double_before_that_was_told()
    {
        using var fight = new QuietFight();
        fight.GetReady();
        // Leaves late-stop alone in the list, so no other lesson can compete with it once lessons
        // are switched on below.
        fight.Play.Service<TutorialsDatabase>().GetAllContents().RemoveAll(static lesson => lesson.Id != "late-stop");
        fight.Play.Lessons().SetAssetsInitialised(true);
        fight.Play.Service<IConfigService>().UpsertConfig(new TutorialConfig { TutorialsEnabled = true });
        var blow = GreatBlows.Of(fight.Foe("creaky-chair")).First();
        blow.StartChannelling(fight.Bruna.Stats);
        // Lets the blow run down below 0.6 with the lesson still untold; the sign must keep its
        // plain word even then.
        fight.Play.Until(() => blow.RemainingCharge < 0.6f, 4);
        Assert.Equal("Stop!", fight.Read("signs/stop/tag"));
        fight.Play.Lessons().DebugCompleteTutorial(fight.Play.Asset<TutorialDefinition>("tutorials/late-stop"));
        fight.Play.For(0.2f);
        Assert.Equal("Stop! Double!", fight.Read("signs/stop/tag"));
    }

    /// <summary>It was told before a worthy foe once, and players had spent it by then.</summary>
    [Fact]
    public void The_first_yellow_bolt_is_explained_as_soon_as_it_is_ready_whoever_the_foe_is()
    {
        using var fight = new QuietFight();
        fight.Deal(fight.Bruna, "abilities/bruna/clean-sheet");
        fight.GetReady();
        var bunny = fight.Foe("dust-bunny");
        bunny.SetHealth(bunny.GetMaxHealth() * 0.3f);
        fight.Bruna.AbilitySet.Supercharge!.ChargeModule.StartCharging();
        bool holds = false;
        using var watch = new SuperchargeCondition().ObserveConditionsMet().Subscribe(now => holds = now);
        fight.Play.For(0.3f);
        // While the supercharge is still charging the condition must stay false, which ties the
        // change below to Recharge alone.
        Assert.False(holds);
        fight.Bruna.AbilitySet.Supercharge.Recharge();
        fight.Play.For(0.1f);
        Assert.True(holds);
    }

    /// <returns>Whether the condition ever holds, which it must not do in the first moment, nor when the status is over.</returns>
    private static bool Watch(QuietFight fight, HeroStatusCondition condition, Func<BaseStats> join, float lasts)
    {
        var soaked = fight.Play.Asset<StatusEffect>("statuses/soaked");
        bool holds = false, hasHeld = false;
        // The pair keeps two facts: holds is the latest value, while hasHeld stays true once any
        // value was true.
        using var watch = condition.With("status", soaked).ObserveConditionsMet().Subscribe(now => (holds, hasHeld) = (now, hasHeld || now));
        join().StatusEffects!.AddStatusEffect(new StatusEffectConfig(soaked, 1, isMultiplier: false, lasts), source: null);
        fight.Play.For(0.2f);
        Assert.False(hasHeld);
        // With the 0.2 already played this passes the end of the status: one of 1.6 is looked at
        // after 1.8.
        fight.Play.For(lasts);
        Assert.False(holds);
        return hasHeld;
    }
}
