/*
 * Stages the last acts of the great bosses: blows that ask for an answer, a storm that needs three
 * right answers, a last stand, and the card that finishes it. Meet or Begin sets up a fight,
 * AwaitBlow and AwaitStorm bring it to the wanted moment, and Answer, Cancel or AwaitEnd settles
 * how a blow ends. PlayAllParts runs through all of that until nothing holds the boss. Strike hits
 * the first foe and PlayAllParts watches the same one, so the boss has to come first in the
 * line-up.
 */
using Engine.Loop;
using Fights;
using R3;
using Talvik.Abilities;
using Talvik.Entities;
using Talvik.Fight;
using Talvik.Run;
using Talvik.Stats;

namespace Game.Tests.Combat;

/// <summary>How a great boss's fight ends.</summary>
public sealed class FinaleTests : ArenaTests
{
    [Theory]
    [InlineData("landlord", "Arrears", 0)]
    [InlineData("landlord", "Arrears", 2)]
    [InlineData("count-attendance", "Question One", 0)]
    [InlineData("sandmaster", "My Rules", 0)]
    [InlineData("sandmaster", "My Rules", 1)]
    [InlineData("madame-avalanche", "Pianissimo", 0)]
    [InlineData("landlord/with-bats", "Quiet Hours", 0)]
    [InlineData("landlord/with-pups", "Kennel Fee", 0)]
    [InlineData("count-attendance/seating-plan", "Desks Apart", 0)]
    [InlineData("count-attendance/back-row", "Pin Drop", 0)]
    [InlineData("sandmaster/quicksand", "Tag", 1)]
    [InlineData("sandmaster/beach-ball", "Musical Towels", 0)]
    [InlineData("madame-avalanche/group-photo", "Hold Still", 0)]
    [InlineData("madame-avalanche/high-note", "Scales", 1)]
    public void Three_blows_ask_for_three_things_until_each_is_done_and_then_nobody_begs_for_a_hit_that_comes_to_nothing(
        string boss, string first, int missed)
    {
        var foe = Meet(["bruna", "odell"], boss).Foes[0];
        Weaken(foe, 0.25f);
        Arena.Until(() => Find()?.Name == first, 30);
        List<(BlowAnswer, bool)> asked = [];
        // A missed blow is asked for again, so the misses come on top of the three answers. With
        // two missed there are five rounds: the first three ask for the same thing, the last two
        // for something new.
        for (int i = 0; i < missed + 3; i++)
        {
            Arena.Until(() => Find() != null, 4);
            Assert.Null(GreatBlows.FindOpening(foe));
            var blow = Find()!;
            // The answer and the presence of a shield module together make up one kind of request,
            // so two blows with the same answer still count as different if just one of them has a
            // shield to break.
            asked.Add((GreatBlows.AnswerTo(blow), blow.OnChannelModules.Exists(static module => module is AbilityShieldModule)));
            Arena.For(0.5f);
            if (i < missed) AwaitEnd(blow);
            else Answer(blow);
        }
        Assert.Equal(3, asked.Distinct().Count());
        Assert.Single(asked.Take(missed + 1).Distinct()); // the same thing again, and at once
        Throughout(seconds: 1, () => Assert.True(GreatBlows.FindOpening(foe) == null && foe.IsSheltered));

        // Looks at the blows of the first foe alone, so that nothing wound up by a companion is
        // taken for the boss's own request.
        Ability? Find() => GreatBlows.FindWoundUp(Combat).FirstOrDefault(blow => blow.AbilitySource.Stats == foe);
    }

    [Fact]
    public void Whoever_sets_off_a_blow_of_a_storm_is_asked_to_wait_once_more()
    {
        var fight = Meet(["marlo", "odell"], "sandmaster");
        var foe = fight.Foes[0];
        Weaken(foe, 0.25f);
        // The loop has no step of its own. Only a blow that asks for waiting and is set off counts
        // as a mistake; others are cancelled to reach the next, so the number of rounds is open.
        for (int mistakes = 0; mistakes < 3;)
        {
            // Until the first mistake the storm may still have to begin, hence the long limit.
            // After that the next request has to follow within 4 seconds.
            Arena.Until(() => FindAsked(foe) != null, seconds: mistakes == 0 ? 40 : 4);
            var blow = FindAsked(foe)!;
            if (GreatBlows.AnswerTo(blow) == BlowAnswer.Wait)
            {
                Arena.For(1.6f);
                // The card is made ready by hand, so that the press below really plays it while
                // the blow is still winding up.
                fight.Heroes[0].AbilitySet.Card!.Recharge();
                PressFirstCard();
                Arena.Until(() => blow.Phase != AbilityPhase.Casting, seconds: 3);
                // The wind-up has ended, and this tells how: the blow went off because of the card
                // and was not called off as answered.
                Assert.False(blow.WasCalledOff);
                mistakes++;
            }
            else blow.Cancel();
            Arena.Frame();
        }
    }

    /// <summary>New players learn one thing after the other, and a first mistake is not the end.</summary>
    [Fact]
    public void Whoever_meets_the_landlord_for_the_first_time_finds_him_open_after_his_blows_and_sees_no_storm()
    {
        var fight = Meet(["bruna", "odell"], "landlord/first-visit");
        var foe = fight.Foes[0];
        AwaitEnd(AwaitBlow(10));
        Arena.Frame();
        // The first blow ran out without an answer, and the boss is open to a strike nonetheless.
        Assert.NotNull(GreatBlows.FindOpening(foe));
        foe.IgnoreDamage = true;
        // Other tests here see a storm begin from about 26 percent, so a fifth is low enough for
        // one to show up within the 30 seconds if this boss had any.
        foe.SetHealth(foe.GetMaxHealth() * 0.2f);
        Throughout(seconds: 30, () => Assert.Null(Storm.Of(foe)));
    }

    /// <summary>He waited for strikers' cards, and squads that use theirs at once struck him in vain for half a minute.</summary>
    [Fact]
    public void A_boss_that_nothing_hurts_before_its_next_act_begins_that_whatever_was_pressed()
    {
        var fight = Meet(["bruna", "pim", "odell"], "sandmaster");
        var foe = fight.Foes[0];
        Arena.For(1);
        // A hit of a hundred times its full health takes the boss as far down as it can go before
        // its next act, so from here on nothing but that act can move the fight on.
        Strike(fight, AbilityType.SuperchargeAbility, harm: 100);
        Arena.Until(() =>
        {
            // Starting the charge again at each check keeps this hero's card from getting ready. A
            // boss that waited for the card would miss the limit of 7 seconds.
            fight.Heroes[1].Own().ChargeModule.StartCharging();
            return GreatBlows.FindWoundUp(Combat).Any(static blow => blow.Name == "Sandcastle");
        }, 7);
    }

    /// <summary>Or whoever plays best would never meet it.</summary>
    [Theory]
    [InlineData("landlord")]
    [InlineData("count-attendance")]
    [InlineData("madame-avalanche")]
    [InlineData("sandmaster")]
    public void Nobody_is_spared_the_storm_for_stopping_each_blow_before_it(string boss)
    {
        var fight = Meet(["bruna", "odell"], boss);
        var foe = fight.Foes[0];
        // With damage ignored, the boss's health changes only where the test sets it: first 70
        // percent, to get early acts out of the way, then 26 percent for the storm.
        foe.IgnoreDamage = true;
        foe.SetHealth(foe.GetMaxHealth() * 0.7f);
        Arena.For(15); // for what comes once
        foe.SetHealth(foe.GetMaxHealth() * 0.26f);
        Arena.Until(() =>
        {
            // Each blow before the storm is stopped in the second half of its wind-up: one of 4
            // seconds goes once less than 2 remain. The copy lets blows be cancelled without
            // disturbing the walk over them. Once the storm is there, nothing is cancelled any
            // more.
            foreach (var blow in GreatBlows.FindWoundUp(Combat).ToArray())
                if (Storm.Of(foe) == null && blow.RemainingCharge < 0.5f * blow.CastTime) blow.Cancel();
            return Storm.Of(foe) != null;
        }, 25);
        Assert.Null(GreatBlows.FindOpening(foe)); // the cards had just said to strike
    }

    /// <summary>It is a test and no toll: whoever answers all loses nothing to it. Nothing hurts its maker but answers.</summary>
    [Theory]
    [InlineData("landlord", 1)]
    [InlineData("sandmaster", 1)]
    [InlineData("count-attendance", 0)]
    [InlineData("madame-avalanche", 0)]
    public void A_storm_hurts_only_those_who_miss_what_it_asks_for(string boss, int missed)
    {
        var fight = Begin(["bruna", "pim", "odell"], [boss], power: 340);
        var foe = fight.Foes[0];
        AwaitStorm(foe);
        // Full health at the start keeps harm from before the storm out of the picture, and nobody
        // falls too early from a missed blow.
        foreach (var hero in fight.Heroes) hero.Stats.SetHealth(hero.Stats.GetMaxHealth());
        Arena.Until(() => FindAsked(foe) != null, 10);
        float taken = 0;
        // Adds up what the heroes lose, each loss as a share of its own hero's full health, so 0.3
        // can be 30 percent of one hero or 10 percent of three. Delta is negative here, hence the
        // subtraction. Unannounced harm is left out.
        using var watch = Combat.OnHealthChanged
            .Where(change => fight.IsHero(change.Target) && change is { Delta: < 0, Source.IsUnannounced: false })
            .Subscribe(change => taken -= change.Delta / change.Target.GetMaxHealth());
        for (int i = 0; i < missed + 3; i++)
        {
            Arena.Until(() => FindAsked(foe) != null, 10);
            float before = foe.Health;
            // Strike takes the shield away first, and for a shielded blow that would already be
            // the answer. So the boss is hit only while it has none, and even a hundredfold hit
            // must leave its health as it was.
            if (foe.Shield == 0) Strike(fight, AbilityType.SuperchargeAbility, harm: 100);
            Assert.Equal((before, false), (foe.Health, taken > 0.15f)); // some may still lie under snow
            if (i < missed) AwaitEnd(FindAsked(foe)!);
            else Answer(FindAsked(foe)!);
            Arena.For(0.5f);
            // A missed blow has to cost more than 0.3 in all and an answered one no more than
            // that. The sum is then set back to zero, so each round is judged alone.
            Assert.Equal(i < missed, taken > 0.3f);
            taken = 0;
        }
        Assert.True(Storm.Of(foe)!.IsOver);
    }

    /// <summary>Who had healed and then waited, as they were asked, was beaten all the same, and asked to wait once more.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(1.5f)]
    public void Whoever_does_as_a_storm_asks_is_spared_however_slow_the_machine(float speed)
    {
        var fight = Begin(["bruna", "pim", "odell"], ["sandmaster"], power: 340);
        var foe = fight.Foes[0];
        AwaitStorm(foe);
        int landed = 0;
        using var watch = GreatBlows.ObserveProvoked(Combat).Subscribe(_ => landed++);
        // The cap of 400 frames ends the loop even if the storm does not. The assertion at the end
        // then fails, because IsOver is still false.
        for (int frame = 0; frame < 400 && !Storm.Of(foe)!.IsOver; frame++)
        {
            // Blows that ask for waiting are left to run out, since doing nothing is their right
            // answer. The rest are cancelled as soon as they are seen, so not one blow should be
            // provoked and landed stays at 0.
            if (FindAsked(foe) is { } asked && GreatBlows.AnswerTo(asked) != BlowAnswer.Wait) asked.Cancel();
            Arena.Loop.Clock.Scale = speed;
            // Each step is the longest that the clock knows, which stands for a slow machine. The
            // scale is set before each one, so the chosen speed holds for the whole storm.
            Arena.Host.Step(Clock.LongestStep);
        }
        Arena.Loop.Clock.Scale = 1;
        Assert.Equal((true, 0), (Storm.Of(foe)!.IsOver, landed));
    }

    /// <summary>
    /// A drummer struck somebody while the storm's name filled the picture, and a piggy bank took the card that the storm was about to ask for.
    /// </summary>
    [Fact]
    public void As_a_storm_breaks_its_makers_helpers_give_up_and_nobody_is_hurt()
    {
        var fight = Begin(["bruna", "odell"], ["count-attendance", "bone-drummer", "wildcards/piggy-bank"]);
        var (foe, hero) = (fight.Foes[0], fight.Heroes[0].Stats);
        AwaitStorm(foe);
        // The boss alone is left alive: both companions are gone by the time the storm has come.
        Assert.Equal([foe], Combat.AliveEnemies);
        Arena.Frame();
        float before = hero.Health;
        // The same small harm is tried twice. Here it must come to nothing, and after the storm's
        // first blow it must cost health, which shows that the protection ends.
        hero.Change(-1, by: foe);
        Assert.Equal(before, hero.Health);
        AwaitEnd(AwaitBlow(10)); // it has asked for something
        // Read again, because the blow that has just run out may have hurt this hero.
        before = hero.Health;
        hero.Change(-1, by: foe);
        Assert.True(hero.Health < before);
    }

    /// <summary>It began with a gust at everybody that nobody could answer.</summary>
    [Theory]
    [InlineData("landlord", true)]
    [InlineData("sandmaster", false)]
    [InlineData("count-attendance", true)]
    [InlineData("madame-avalanche", false)]
    public void A_storm_first_asks_for_healing_against_a_gust_at_everybody_and_nothing_hurts_them_before(string boss, bool isHealed)
    {
        var fight = Begin(["bruna", "pim", "odell"], [boss], power: 340);
        var foe = fight.Foes[0];
        AwaitStorm(foe);
        foreach (var hero in fight.Heroes) hero.Stats.SetHealth(hero.Stats.GetMaxHealth());
        Arena.Until(() => GreatBlows.IsAnyWoundUp(Combat), 6);
        // Single also checks that the gust comes alone, with no second request beside it.
        var gust = GreatBlows.FindWoundUp(Combat).Single();
        Arena.For(0.2f);
        Assert.Equal(BlowAnswer.Heal, GreatBlows.CallOf(gust));
        Assert.All(fight.Heroes, hero => Assert.True(Arena.Service<BlowAnswerService>().FindStake(hero.Stats) > 0.2f)); // their bars tell
        Arena.Until(() =>
        {
            // Slot 2 belongs to the third hero, the healer. The card is held until less than 1.5
            // seconds remain, so the check below has most of the wind-up in which to catch any
            // earlier harm.
            if (isHealed && gust.RemainingCharge < 1.5f) Press(slot: 2);
            if (gust.Phase == AbilityPhase.Casting) Assert.All(fight.Heroes, static hero => Assert.Equal(1, hero.Stats.HealthShare));
            return gust.Phase != AbilityPhase.Casting;
        }, 6);
        Arena.For(0.5f);
        Assert.Equal(isHealed, gust.WasCalledOff);
        // Goes both ways: with the healing pressed all heroes keep more than 80 percent, and
        // without it each of them has to end at 80 or less.
        Assert.All(fight.Heroes, hero => Assert.Equal(isHealed, hero.Stats.HealthShare > 0.8f));
    }

    /// <summary>A healer's last card went on healing, and a boss broke down although nobody had answered his last word.</summary>
    [Fact]
    public void What_still_heals_from_before_answers_no_word_of_a_storm()
    {
        var fight = Begin(["bruna", "vex"], ["sandmaster"], power: 340);
        AwaitStorm(fight.Foes[0]);
        var vex = fight.Heroes[1];
        // A tripled attack makes the healing that is already under way strong enough to be seen in
        // the check below.
        vex.Stats.ModifyStats(Stat.Attack, 3, isMultiplier: true, modifyBase: false, duration: 20);
        vex.Stats.SetHealth(0.5f * vex.Stats.GetMaxHealth());
        // The healing starts before the gust is wound up, without a press of the card. That is the
        // case to tell apart from an answer.
        vex.AbilitySet.UsualCard!.StartChannelling(vex.Stats);
        Arena.Until(() => GreatBlows.IsAnyWoundUp(Combat), 6);
        var gust = GreatBlows.FindWoundUp(Combat).Single();
        float before = vex.Stats.HealthShare;
        Arena.For(2.5f);
        // First makes sure that the old healing did work, by more than 5 points in 2.5 seconds.
        // Otherwise a gust that goes on winding up would prove nothing.
        Assert.True(vex.Stats.HealthShare > before + 0.05f);
        Assert.Equal(AbilityPhase.Casting, gust.Phase);
        // The same hero's card, pressed during the wind-up, does count, so the gust was open to an
        // answer all along.
        Press(slot: 1);
        Arena.For(0.5f);
        Assert.True(gust.WasCalledOff);
    }

    /// <summary>Players slept through a word and won with everybody standing. The bar of whom it would take had said so.</summary>
    [Theory]
    [InlineData(0.9f, 0.6f, 1, 1)]
    [InlineData(0.8f, 0.9f, 0.4f, 0)] // nobody else could heal when it asks again
    public void What_a_storm_asks_in_vain_takes_who_was_hurt_worst_and_never_the_last_who_can_answer(float bruna, float pim, float odell, int taken)
    {
        var fight = Begin(["bruna", "pim", "odell"], ["count-attendance"], power: 340);
        var foe = fight.Foes[0];
        AwaitStorm(foe);
        foreach (var (hero, share) in fight.Heroes.Zip([bruna, pim, odell])) hero.Stats.SetHealth(share * hero.Stats.GetMaxHealth());
        Arena.Until(() => FindAsked(foe) != null, 10);
        Arena.For(0.2f);
        var advice = Arena.Service<BlowAnswerService>();
        // A stake no smaller than the health that is left means that the blow would take this
        // hero. With 0.9, 0.6 and 1 that is the second. With 0.8, 0.9 and 0.4 the third is worst
        // off but the only healer, so it falls on the first. The prediction must match who is dead
        // afterwards.
        Assert.Equal([taken], FindAll(hero => advice.FindStake(hero) >= hero.HealthShare));
        AwaitEnd(FindAsked(foe)!);
        Arena.For(0.5f);
        Assert.Equal([taken], FindAll(static hero => hero.IsDead));

        // Gives places in the line-up, counted from 0, so both checks also fail if more than one
        // hero is meant.
        IEnumerable<int> FindAll(Func<BaseStats, bool> isMeant) =>
            fight.Heroes.Index().Where(hero => isMeant(hero.Item.Stats)).Select(static hero => hero.Index);
    }

    /// <summary>Everybody stood up in full health, and the boss was still one blow from its end.</summary>
    [Fact]
    public void Whoever_is_revived_in_a_storm_or_a_last_stand_begins_that_anew()
    {
        var fight = Meet(["bruna", "pim", "odell"], "count-attendance");
        var foe = fight.Foes[0];
        AwaitStorm(foe);
        float before = foe.HealthShare;
        // Two right answers bring the storm one short of its end, where a revival has the most to
        // undo.
        for (int i = 0; i < 2; i++)
        {
            Arena.Until(() => FindAsked(foe) != null, 10);
            FindAsked(foe)!.Cancel();
            Arena.Frame();
        }
        Arena.Until(() => FindAsked(foe) != null, 10);
        Arena.Service<DungeonService>().PartyRevived();
        // Both traces of the two answers must be gone: their count, and the health that they had
        // cost the boss.
        Assert.Equal((0, before), (Storm.Of(foe)!.Answers, foe.HealthShare));
        // The storm starts over with its first blow and does not go on with the third.
        Arena.Until(() => FindAsked(foe) == Storm.Of(foe)!.Blows[0], 5);
        PlayAllParts(fight);
        Arena.Until(() => foe.AwaitsCard, 3);
        Arena.Service<DungeonService>().PartyRevived();
        // A revival in the last stand repeats that part and leaves the storm behind. Both blows
        // come back in this order, and the boss waits for a card only after the second has been
        // cancelled.
        foreach (string last in (string[])["One More Thing", "Late Mark"])
        {
            Arena.Until(() => GreatBlows.IsAnyWoundUp(Combat), 3);
            Assert.Equal((last, false), (GreatBlows.FindWoundUp(Combat).Single().Name, foe.AwaitsCard));
            GreatBlows.FindWoundUp(Combat).Single().Cancel();
            Arena.Frame();
        }
        Arena.Until(() => foe.AwaitsCard, 3);
    }

    /// <summary>They have paid for it, and need time to look and press.</summary>
    [Theory]
    [InlineData("landlord")]
    [InlineData("count-attendance")]
    [InlineData("madame-avalanche")]
    [InlineData("sandmaster")]
    public void A_squad_that_was_revived_in_a_storm_is_not_blown_over_at_once(string boss)
    {
        var fight = Begin(["bruna", "pim", "odell"], [boss], power: 340);
        var foe = fight.Foes[0];
        foe.IgnoreDamage = true;
        AwaitStorm(foe);
        // Nobody answers for 12 seconds, so the squad goes down in the midst of the storm and not
        // at its beginning.
        Arena.For(12);
        foreach (var hero in fight.Heroes) hero.Stats.Fell();
        Arena.For(4);
        fight.Party.Revive();
        Assert.All(fight.Heroes, static hero => Assert.Equal(1, hero.Stats.HealthShare));
        Assert.Equal(0.5f * fight.Party.MaxManaValue, fight.Party.Mana); // a full bar handed them the boss
        Arena.For(3);
        // Nobody has pressed anything since the revival either, and 3 seconds of that may cost no
        // more than a fifth.
        Assert.True(fight.Health > 0.8f, $"{fight.Health} was left.");
    }

    /// <summary>Players stood before a locked bar for up to a quarter of a minute, and wondered whom they had to beat for it.</summary>
    [Theory]
    [InlineData("count-attendance", false)]
    [InlineData("count-attendance", true)]
    [InlineData("madame-avalanche", false)]
    [InlineData("sandmaster", false)]
    public void A_storm_takes_the_place_of_all_else_once_nothing_hurts_its_maker_any_more(string boss, bool callsNames)
    {
        var fight = Begin(["bruna", "odell"], [boss, "bone-drummer"], power: 340);
        var foe = fight.Foes[0];
        // Nobody on either side can be worn down, so the boss's health stays where the test puts
        // it and the heroes live to see the storm.
        foreach (var stats in fight.Heroes.Select(static hero => hero.Stats).Append(foe)) stats.IgnoreDamage = true;
        Arena.For(1);
        var middle = GreatBlows.Of(foe).Single(static blow => blow.Name is "Staff Room" or "Quick Change" or "Towel Fort");
        // Sends the boss's middle act into its recharge, so that it does not come between the
        // steps below.
        middle.ChargeModule.StartCharging(); // it was seen
        foe.SetHealth(foe.GetMaxHealth() * 0.7f);
        // The storm has to break into something that is already going on: either a hero bears the
        // called status, or a blow is wound up. Which one is waited for depends on the row.
        if (callsNames) Arena.Until(() => fight.Heroes.Any(IsCalled), 8);
        else
        {
            Arena.For(15); // for what comes once
            AwaitBlow();
        }
        foe.SetHealth(foe.GetMaxHealth() * 0.26f);
        Arena.Until(() => Storm.Of(foe) != null, 1);
        Arena.Frame();
        // One frame after the storm has begun all of that must be gone: the wound-up blows, any
        // opening to strike, and the status on the heroes.
        Assert.False(GreatBlows.IsAnyWoundUp(Combat));
        Assert.Null(GreatBlows.FindOpening(foe));
        Assert.DoesNotContain(fight.Heroes, IsCalled);

        static bool IsCalled(Character hero) =>
            hero.Stats.StatusEffects!.ActiveEffectInstancesValue.Any(static effect => effect.StatusEffect.AssetName == "statuses/called");
    }

    /// <summary>Nobody can tell what they are asked for while other words are still to be seen.</summary>
    [Theory]
    [InlineData("landlord")]
    [InlineData("count-attendance")]
    [InlineData("madame-avalanche")]
    [InlineData("sandmaster")]
    public void A_storm_begins_in_a_calm_moment_and_costs_its_maker_more_with_each_answer(string boss)
    {
        var foe = Meet(["bruna", "odell"], boss).Foes[0];
        foe.IgnoreDamage = true;
        Arena.For(1);
        AwaitBlow();
        foe.SetHealth(foe.GetMaxHealth() * 0.265f); // players can still hurt it
        double lastBlow = 0;
        Arena.Until(() =>
        {
            // Moves on with the clock while any blow is wound up, so in the end it holds the last
            // moment before the calm. The storm must come more than 0.9 seconds after it.
            if (GreatBlows.IsAnyWoundUp(Combat)) lastBlow = GameTime.Seconds;
            return Storm.Of(foe) != null;
        }, 40);
        Assert.True(GameTime.Seconds > lastBlow + 0.9);
        double begun = GameTime.Seconds;
        // Damage counts again from here, because each answer is meant to cost the boss health.
        foe.IgnoreDamage = false;
        List<float> left = [foe.HealthShare];
        for (int i = 0; i < 3; i++)
        {
            Arena.Until(() => GreatBlows.IsAnyWoundUp(Combat), 10);
            if (i == 0) Assert.InRange(GameTime.Seconds - begun, 0.7, 1.6); // its name has just told what it asks for
            Arena.For(0.5f);
            Answer(GreatBlows.FindWoundUp(Combat).Single());
            Arena.Frame();
            left.Add(foe.HealthShare);
        }
        // The list holds four shares, one from before and one after each answer, and pairing it
        // with itself moved on by one gives three steps. Shares of 0.25, 0.18, 0.11 and 0.05 would
        // pass: the steps are 0.07, 0.07 and 0.06.
        Assert.All(left.Zip(left.Skip(1)), static step => Assert.InRange(step.First - step.Second, 0.05f, 0.15f));
        Assert.Equal(0.05f, left[^1], tolerance: 0.001f); // it seems beaten
    }

    /// <summary>The end belongs to the player. Nobody pressed anything, and the boss fell all the same.</summary>
    [Theory]
    [InlineData("landlord/first-visit", 0)]
    [InlineData("count-attendance", 0)]
    [InlineData("count-attendance", 1)]
    [InlineData("landlord/first-visit", 3)]
    public void Only_a_card_ends_a_great_boss_and_whoever_plays_none_has_to_stop_its_last_blow_again_but_not_for_ever(string boss, int missed)
    {
        var fight = Meet(["bruna", "odell"], boss);
        var foe = fight.Foes[0];
        Arena.For(1);
        // Leaves the boss with its storm and its last blow answered, waiting for nothing but a
        // card.
        PlayAllParts(fight);
        for (int i = 0; i < missed; i++)
        {
            StrikeInVain();
            // Set anew in each round: the heroes can be hurt but not healed, so the share measured
            // below is pure loss.
            foreach (var hero in fight.Heroes) (hero.Stats.IgnoreDamage, hero.Stats.IgnoreHeal) = (false, true);
            float[] before = [.. fight.Heroes.Select(static hero => hero.Stats.Health)];
            Arena.Until(() => GreatBlows.IsAnyWoundUp(Combat), seconds: 9);
            // While no card comes, the boss hits back before it asks again. Each hero keeps
            // between 50 and 80 percent of what it had just before.
            Assert.All(fight.Heroes.Zip(before), static hero => Assert.InRange(hero.First.Stats.Health / hero.Second, 0.5f, 0.8f)); // it strikes
            StrikeInVain();
            var blow = GreatBlows.FindWoundUp(Combat).Single();
            Assert.Equal(BlowAnswer.Strike, GreatBlows.AnswerTo(blow));
            Answer(blow);
            Arena.Until(() => foe.AwaitsCard, seconds: 1);
        }
        StrikeInVain();
        Assert.NotNull(GreatBlows.FindOpening(foe));
        // After three such rounds the boss asks no more, and a plain attack of one percent is
        // enough. With fewer rounds it takes a card.
        if (missed == 3) Arena.For(7);
        Strike(fight, missed == 3 ? AbilityType.BasicAttack : AbilityType.PhysicalAbility, harm: 0.01f);
        Assert.True(foe.IsDead);

        // Tries two hits that would kill but are no card: a basic attack, and a change that
        // carries a hero's ability set but no type. The boss must outlive both, even while it
        // waits for its end.
        void StrikeInVain()
        {
            Strike(fight, AbilityType.BasicAttack, harm: 100);
            foe.ModifyHealth(new HealthChangedSource { AbilitySet = fight.Heroes[0].AbilitySet, Delta = -foe.Health }); // as a summon does
            Arena.Frame();
            Assert.False(foe.IsDead);
        }
    }

    /// <summary>Players slept through its last word, and were told to finish it as if they had won.</summary>
    [Theory]
    [InlineData("landlord/first-visit", 1)]
    [InlineData("sandmaster", 2)]
    [InlineData("count-attendance", 9)]
    public void A_great_boss_repeats_its_last_word_until_it_is_answered_but_not_for_ever(string boss, int missed)
    {
        var fight = Meet(["pim", "odell", "bruna"], boss);
        var foe = fight.Foes[0];
        foreach (var hero in fight.Heroes) hero.Stats.IgnoreDamage = true;
        Arena.For(1);
        // Stops just before the boss's last word, when the next blow of its last stand is the one
        // that asks for a strike. That is looked at first, so the word itself is never answered
        // here.
        Arena.Until(() =>
        {
            if (foe.Object.Get<LastStand>()!.NextBlow is { } next && GreatBlows.AnswerTo(next) == BlowAnswer.Strike) return true;
            foreach (var blow in GreatBlows.FindWoundUp(Combat).ToArray()) Answer(blow);
            Strike(fight, AbilityType.SuperchargeAbility, harm: 100);
            return false;
        }, 90);
        int asked = 0;
        while (!foe.AwaitsCard)
        {
            Arena.Until(() => GreatBlows.IsAnyWoundUp(Combat), 5);
            asked++;
            if (asked > missed) Answer(GreatBlows.FindWoundUp(Combat).Single());
            Arena.Until(() => !GreatBlows.IsAnyWoundUp(Combat), 6);
            // The boss may not give in while it still has repeats to make, that is during the
            // first three misses or as many as the row asks for.
            Assert.False(foe.AwaitsCard && asked <= Math.Min(missed, 3));
            if (asked > 3) Arena.Until(() => foe.AwaitsCard, 3);
        }
        // One miss makes two requests and two misses make three. Nine would make ten, but the
        // repeats stop after three: the fourth request is the last, and the boss then waits for
        // its card although nobody has answered.
        Assert.Equal(Math.Min(missed, 3) + 1, asked);
    }

    /// <summary>However strong the squad is, and however many fireworks burst at once.</summary>
    [Theory]
    [InlineData("landlord")]
    [InlineData("count-attendance")]
    [InlineData("madame-avalanche")]
    [InlineData("sandmaster")]
    public void No_blow_skips_a_great_bosss_storm_or_ends_it_before_its_answers(string boss)
    {
        var fight = Meet(["bruna", "odell"], boss);
        var foe = fight.Foes[0];
        Weaken(foe, 0.45f);
        Arena.Until(() => GreatBlows.IsAnyWoundUp(Combat), 20);
        // One early blow is stopped, and from then on the boss is hit without pause.
        GreatBlows.FindWoundUp(Combat).First().Cancel();
        Arena.Frame();
        Arena.Until(() =>
        {
            Strike(fight, AbilityType.SuperchargeAbility, harm: 100);
            // Each hit is a hundred times the boss's full health, yet it may not fall below a
            // quarter before the storm is there. In the check that finds the storm begun, 15
            // percent is allowed.
            Assert.InRange(foe.HealthShare, Storm.Of(foe) == null ? 0.25f : 0.15f, 1);
            return Storm.Of(foe) != null;
        }, 25);
        for (int i = 0; i < 3; i++)
        {
            float before = foe.HealthShare;
            Arena.Until(() =>
            {
                // Returns before the next hit, since Strike would take away the shield of a blow
                // that has just been wound up and so answer it.
                if (GreatBlows.IsAnyWoundUp(Combat)) return true;
                Strike(fight, AbilityType.SuperchargeAbility, harm: 100);
                // Taken again after each hit, so that the difference below holds only what the
                // answer itself has cost.
                before = foe.HealthShare;
                return false;
            }, 8); // at first the fight holds still
            Answer(GreatBlows.FindWoundUp(Combat).Single());
            Arena.Frame();
            Assert.InRange(before - foe.HealthShare, 0.04f, 0.2f);
        }
        Strike(fight, AbilityType.SuperchargeAbility, harm: 100);
        // Three answers and one more great hit still do not kill: a last stand is to follow.
        Assert.False(foe.IsDead);
    }

    /// <summary>It is not over when the storm is: the boss gets up, and asks for something at once.</summary>
    [Theory]
    [InlineData("landlord/first-visit", true)]
    [InlineData("landlord/second-visit", true)]
    [InlineData("landlord", false)]
    [InlineData("count-attendance", true)]
    [InlineData("madame-avalanche", false)]
    [InlineData("madame-avalanche", true)]
    [InlineData("sandmaster", true)]
    public void A_great_boss_that_seems_beaten_gets_up_for_a_last_stand_that_no_card_cuts_short_and_then_falls_to_one(
        string boss, bool areAnswered)
    {
        var fight = Meet(["pim", "odell", "bruna"], boss);
        var foe = fight.Foes[0];
        Arena.For(1);
        double? beaten = null;
        Arena.Until(() =>
        {
            foreach (var blow in GreatBlows.FindWoundUp(Combat).ToArray()) blow.Cancel();
            Strike(fight, AbilityType.SuperchargeAbility, harm: 100);
            // The boss seems beaten when it is held with less than 6 percent left. The time is
            // kept, because the length of the last stand is measured from here.
            if (foe.IsHeld && foe.HealthShare < 0.06f) beaten = GameTime.Seconds;
            return beaten != null;
        }, 90);
        // The boss is stunned just as its last stand is due, and that must not keep it from
        // asking.
        foe.ModifyStats(Stat.Stun, 1, isMultiplier: false, modifyBase: false, duration: 4);
        foreach (var hero in fight.Heroes) hero.Stats.SetHealth(hero.Stats.GetMaxHealth());
        Arena.Frame();
        List<Ability> asked = [];
        Arena.Until(() =>
        {
            // A card could answer it.
            foe.ModifyHealth(new HealthChangedSource { AbilitySet = fight.Heroes[0].AbilitySet, Delta = -foe.Health });
            Assert.False(foe.IsDead);
            Assert.Null(GreatBlows.FindOpening(foe)); // nobody is told to hit hard what does not fall yet
            // Keeps each of the boss's blows once, in the order in which they came, so the last
            // entry is the newest request.
            asked.AddRange(GreatBlows.FindWoundUp(Combat).Where(blow => blow.AbilitySource.Stats == foe).Except(asked));
            // Answers late, with less than 1.5 seconds left, so the hits above strike the boss
            // during most of the wind-up.
            if (areAnswered && asked.LastOrDefault() is { Phase: AbilityPhase.Casting, RemainingCharge: < 1.5f } blow) Answer(blow);
            // Done when the newest blow is over and was the one that asks for a strike, be it
            // answered or not. It is the last of the stand.
            return asked.LastOrDefault() is { Phase: not AbilityPhase.Casting } last && GreatBlows.AnswerTo(last) == BlowAnswer.Strike;
        }, 25);
        Assert.All(asked, blow => Assert.Equal(areAnswered, blow.WasCalledOff));
        if (!areAnswered) Arena.Until(() => GreatBlows.IsAnyWoundUp(Combat), 3); // it asks again
        foreach (var blow in GreatBlows.FindWoundUp(Combat).ToArray()) Answer(blow);
        Assert.True(foe is { IsSheltered: false, AwaitsCard: true }); // no lock outlasts the last right answer
        // This hit names the card that it belongs to and comes in the same moment as the answer.
        // It must not finish the boss, although a new card may do so shortly after.
        Strike(fight, AbilityType.SuperchargeAbility, harm: 100, fight.Heroes[0].AbilitySet.UsualCard); // the rest of what has answered it
        Assert.False(foe.IsDead);
        Arena.Until(() => GreatBlows.FindOpening(foe) != null, 2);
        Assert.InRange(GameTime.Seconds - beaten!.Value, 3, 13);
        Arena.Frame();
        // One percent of its health is enough now, so what counts is that a card strikes and not
        // how hard.
        Strike(fight, AbilityType.PhysicalAbility, harm: 0.01f);
        Assert.True(foe.IsDead);
    }

    /// <summary>The storm asks for more than all that comes before, and players wished for some of that sooner.</summary>
    [Theory]
    [InlineData("count-attendance", "No Coffee", BlowAnswer.Stop)]
    [InlineData("madame-avalanche", "Curtain Call", BlowAnswer.Heal)]
    [InlineData("sandmaster", "Tantrum", BlowAnswer.Stop)]
    public void Halfway_a_great_boss_asks_for_a_hammer_and_then_for_something_else_however_hard_it_is_struck_between(
        string boss, string second, BlowAnswer answer)
    {
        var fight = Meet(["pim", "odell", "bruna"], boss);
        var foe = fight.Foes[0];
        foreach (var hero in fight.Heroes) hero.Stats.IgnoreDamage = true;
        Arena.For(1);
        foe.SetHealth(foe.GetMaxHealth() * 0.55f);
        Ability? asked = null;
        Arena.Until(() =>
        {
            // Sought before the others are answered, or the blow that the test waits for would be
            // cancelled with them.
            asked = GreatBlows.FindWoundUp(Combat).FirstOrDefault(blow => blow.Name == second);
            if (asked != null) return true;
            foreach (var blow in GreatBlows.FindWoundUp(Combat).ToArray()) Answer(blow);
            // Hits as hard as possible after each round, to show that the boss cannot be driven
            // past its second request.
            Strike(fight, AbilityType.BasicAttack, harm: 100);
            return false;
        }, 40);
        Assert.Equal(answer, GreatBlows.CallOf(asked!));
        Arena.For(1);
        // A second later the request still stands, and no storm has pushed it aside.
        Assert.Equal((AbilityPhase.Casting, null), (asked!.Phase, Storm.Of(foe)));
    }

    /// <summary>Else the last hero, who may have nothing that strikes, would fight on for ever.</summary>
    [Fact]
    public void Plain_blows_also_end_a_great_boss_whose_storm_nobody_answers()
    {
        var fight = Meet(["odell"], "count-attendance");
        var foe = fight.Foes[0];
        AwaitStorm(foe);
        Strike(fight, AbilityType.BasicAttack, harm: 100);
        Assert.False(foe.IsDead);
        Arena.For(35);
        // The storm is still not over, so the fatal hit below owes nothing to right answers. It is
        // the same hit that failed 35 seconds before.
        Assert.False(Storm.Of(foe)!.IsOver);
        Strike(fight, AbilityType.BasicAttack, harm: 100);
        Assert.True(foe.IsDead);
    }

    /// <summary>
    /// Players lost whole squads to "Heal!" because their only healer had just healed, and to "Stop!" because two right answers had taken all of
    /// their mana. Each pays for the next. Whoever was wrong needs what they have kept.
    /// </summary>
    [Theory]
    [InlineData("sandmaster")]
    [InlineData("landlord")]
    public void Whoever_a_storm_asks_for_has_recharged_and_each_right_answer_pays_for_the_next(string boss)
    {
        var fight = Meet(["bruna", "pim", "odell"], boss);
        var foe = fight.Foes[0];
        AwaitStorm(foe);
        // Each entry tells what is asked for, whether the mana for it is there, and whether it is
        // missed. The second call for healing follows a miss and is not paid for; it is answered,
        // so the next request comes with mana again, and after that miss the last one does not.
        foreach (var (answer, isPaidFor, isMissed) in ((BlowAnswer, bool, bool)[])
            [(BlowAnswer.Heal, true, true), (BlowAnswer.Heal, false, false), (BlowAnswer.Either, true, true), (BlowAnswer.Either, false, false)])
        {
            Arena.Until(() =>
            {
                if (GreatBlows.IsAnyWoundUp(Combat)) return GreatBlows.CallOf(GreatBlows.FindWoundUp(Combat).First()) == answer;
                // Between blows the mana is emptied and each hero's card is sent back to its
                // start. What is ready when a blow comes must therefore have been given by the
                // storm.
                fight.Party.ModifyMana(-fight.Party.Mana);
                foreach (var hero in fight.Heroes) hero.Own().ChargeModule.StartCharging();
                return false;
            }, 60);
            Arena.For(0.2f);
            var card = fight.Heroes[answer == BlowAnswer.Heal ? 2 : 0].Own();
            // The recharge comes with each request, even after a miss. Only the mana depends on
            // whether the one before was answered.
            Assert.Equal((true, isPaidFor), (card.ChargeModule.IsDone, fight.Party.Mana >= card.ManaCost));
            var blow = GreatBlows.FindWoundUp(Combat).First();
            if (isMissed) AwaitEnd(blow);
            else blow.Cancel();
        }
    }

    /// <summary>Whoever has kept one card back has kept enough.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void One_card_breaks_the_landlords_last_door_in_time_and_plain_blows_do_not(bool isPressed)
    {
        var fight = Begin(["pim", "bruna", "odell"], ["landlord"], power: 340);
        var foe = fight.Foes[0];
        foreach (var hero in fight.Heroes) hero.Stats.IgnoreDamage = true;
        Weaken(foe, 0.26f);
        Arena.Until(() =>
        {
            // All but the blow under test are cancelled, and the shield they leave is removed, so
            // that the card meets the door's shield alone.
            foreach (var other in GreatBlows.FindWoundUp(Combat).Where(blow => blow.Name != "New Locks").ToArray())
            {
                other.Cancel();
                foe.ModifyShield(-foe.Shield); // or the rent's would stand before the door's
            }
            return GreatBlows.IsAnyWoundUp(Combat);
        }, seconds: 60);
        var blow = GreatBlows.FindWoundUp(Combat).Single();
        // Mana and card are both made ready, so the press alone decides between the two rows.
        // Without it the heroes have their plain attacks for the whole wind-up.
        fight.Party.ModifyMana(100);
        fight.Heroes[0].Own().Recharge();
        Arena.For(1);
        if (isPressed) PressFirstCard();
        Arena.Until(() => blow.Phase != AbilityPhase.Casting, 6);
        Assert.Equal(isPressed, blow.WasCalledOff);
    }

    /// <summary>Their card was kept for the next one, and the whole squad was nearly beaten by the first.</summary>
    [Fact]
    public void Whoever_a_boss_asks_for_something_does_that_before_they_wait_for_what_comes_next()
    {
        var fight = Meet(["kez", "odell"], "landlord/first-visit");
        var foe = fight.Foes[0];
        foe.SetHealth(0.4f * foe.GetMaxHealth());
        var blow = AwaitBlow();
        // Goes through the boss's blows until the wanted one is wound up, and cancels the others
        // so that they take no time.
        while (blow.Name != "Rent Is Due")
        {
            blow.Cancel();
            blow = AwaitBlow();
        }
        blow.HoldBack(5);
        // Such low health makes the boss's next part due while this blow is still held in its
        // wind-up, so both could claim the card.
        foe.SetHealth(0.02f * foe.GetMaxHealth());
        Arena.Until(() => GreatBlows.FindOnlyCall(Combat) != null, seconds: 4);
        // The blow must still be open when the card is pressed, or calling it off would prove
        // nothing.
        Assert.Equal(AbilityPhase.Casting, blow.Phase);
        PressFirstCard();
        Arena.For(2);
        Assert.True(blow.WasCalledOff);
    }

    /// <summary>Until nothing new is to come, and its storm and its last blow were answered.</summary>
    private void PlayAllParts(Fight fight) => Arena.Until(() =>
    {
        foreach (var blow in GreatBlows.FindWoundUp(Combat).ToArray()) blow.Cancel();
        // Checked after the cancelling and before the next hit, so the boss is not struck once
        // nothing holds it any longer.
        if (fight.Foes[0].Held == 0) return true;
        Strike(fight, AbilityType.SuperchargeAbility, harm: 100);
        return false;
    }, 90);

    /// <summary>The blow for which its storm wants an answer just now.</summary>
    private static Ability? FindAsked(BaseStats boss) =>
        Storm.Of(boss) == null ? null : Storm.BlowsOf(boss).FirstOrDefault(static blow => blow.Phase == AbilityPhase.Casting);

    /// <summary>
    /// Gives the right answer to a blow whatever it is. If its maker has a shield, that is taken
    /// down to zero as a squad's hits would do; otherwise the blow is cancelled.
    /// </summary>
    private static void Answer(Ability blow)
    {
        if (blow.AbilitySource.Stats is { Shield: > 0 } foe) foe.ModifyShield(-foe.Shield);
        else blow.Cancel();
    }

    /// <param name="harm">A share of the boss's full health.</param>
    private static void Strike(Fight fight, AbilityType type, float harm, Ability? card = null)
    {
        var foe = fight.Foes[0];
        // A shield would soak up part of the harm. Taking it away also answers a blow that is
        // guarded by one, so callers who need such a blow intact must not strike meanwhile.
        foe.ModifyShield(-foe.Shield);
        // A harm of 0.01 is one percent of full health, and 100 is a hundred times all of it,
        // which kills unless something holds the boss. The type tells a card from a plain attack.
        foe.ModifyHealth(new HealthChangedSource(fight.Heroes[0].Stats, -harm * foe.GetMaxHealth()) { AbilityType = type, Ability = card });
    }
}
