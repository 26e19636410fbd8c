/*
 * Plays fights in a simulated arena to check when a foe can be stopped by a card it has already
 * fallen for. The usual path is to begin a fight, wait for a great blow to be wound up, play a
 * hero's own ability against it, wait for the blow to end and read WasCalledOff. Some tests also
 * ask the foe's wariness directly, through HasSeenThrough and ObserveFooled. The fight and its
 * clock are shared by all steps of a test, and Arena.For and Arena.Until move them on, so swapping
 * two steps changes what the foe has learnt.
 */
using Fights;
using R3;
using Talvik.Abilities;

namespace Game.Tests.Combat;

/// <summary>What great foes learn from, and what they hide behind.</summary>
public sealed class WarinessTests : ArenaTests
{
    [Fact]
    public void A_great_foe_is_not_fooled_twice_in_a_row_by_the_same_card_unless_it_is_charged_or_nobody_else_is_left_nor_behind_a_shield()
    {
        // One fight carries the whole sequence, and each answer depends on those before it. The
        // door works, fails when repeated, and works again once a blow has got through. The clean
        // sheet then works as a different card, and so does the door after it. With tavi down, the
        // door works although it was also the card before.
        var fight = Meet(["bruna", "tavi"], "snow-plough");
        var bruna = fight.Heroes[0];
        var (door, cleanSheet) = (bruna.Own(), bruna.AbilitySet.AddAbility(Arena.Asset<Ability>("abilities/bruna/clean-sheet")));
        Answer(door, stops: true);
        Answer(door, stops: false);
        Answer(door, stops: true);
        Answer(cleanSheet, stops: true);
        Answer(door, stops: true);
        Arena.For(0.3f);
        fight.Heroes[1].Stats.SetHealth(0);
        Answer(door, stops: true);
        fight.Foes[0].ModifyShield(fight.Foes[0].GetMaxHealth() * 0.1f);
        Answer(cleanSheet, stops: true);

        void Answer(Ability ability, bool stops)
        {
            Arena.Until(() => !GreatBlows.IsAnyWoundUp(Combat), 5);
            // Waits out any blow still wound up, so that the one awaited below begins after the
            // foe's health is back to full.
            fight.Foes[0].SetHealth(fight.Foes[0].GetMaxHealth()); // weaker, it also asks for strikers
            var blow = AwaitBlow(40);
            // Nothing has answered this blow yet, so a true result after the card is played can
            // only come from that card.
            Assert.False(GreatBlows.IsAnswered(blow, fight.Heroes));
            fight.Party.ModifyMana(100);
            ability.Recharge();
            Arena.For(0.3f);
            // The forecast made before playing must agree with three results: the blow counts as
            // answered, it is called off, and the foe is left with an opening.
            Assert.Equal(stops, GreatBlows.Stops(ability, blow));
            ability.StartChannelling(target: null);
            Assert.Equal(stops, GreatBlows.IsAnswered(blow, fight.Heroes));
            AwaitEnd(blow);
            Assert.Equal(stops, blow.WasCalledOff);
            Assert.Equal(stops, GreatBlows.FindOpening(fight.Foes[0]) != null);
        }
    }

    /// <summary>A card that says "Not twice!" is to be no use against the next red ring. It also has to go on bursting ice meanwhile.</summary>
    [Fact]
    public void A_foe_never_learns_the_only_trick_that_a_squad_has()
    {
        // Only bruna is asked to stop blows here and pim only to strike, so bruna's card has to
        // work again on the third blow.
        var fight = Begin(["bruna", "pim"], ["keepers/family-trunk/level-1"], power: 100);
        var (bruna, pim, wariness) = (fight.Heroes[0].Own(), fight.Heroes[1].Own(), GreatBlows.WarinessOf(fight.Foes[0])!);
        int learnt = 0;
        // Counts the times the foe reports having learnt a trick. The count must still be zero
        // after all three blows.
        using var watch = wariness.ObserveFooled.Subscribe(_ => learnt++);
        foreach (var (answer, wanted) in (ReadOnlySpan<(Ability, BlowAnswer)>)
            [(bruna, BlowAnswer.Stop), (pim, BlowAnswer.Strike), (bruna, BlowAnswer.Stop)])
        {
            var blow = AwaitBlow(40);
            Assert.Equal(wanted, GreatBlows.CallOf(blow));
            fight.Party.ModifyMana(100);
            answer.Recharge();
            Arena.For(0.3f);
            answer.StartChannelling(answer == pim ? fight.Foes[0] : null);
            AwaitEnd(blow);
            Assert.True(blow.WasCalledOff);
            // Gives a lesson that arrives shortly after the blow time to show up before wariness
            // is read.
            Arena.For(0.5f);
            Assert.False(wariness.HasSeenThrough(bruna));
        }
        Assert.Equal(0, learnt);
    }

    /// <summary>Players had kept another tank for it, and could have had the first one after all.</summary>
    [Fact]
    public void A_foe_still_knows_a_trick_while_it_asks_for_something_else()
    {
        var fight = Meet(["bruna", "tavi", "pim"], "substitute-sphinx");
        var (foe, bruna) = (fight.Foes[0], fight.Heroes[0].Own());
        var stopped = AwaitBlow(40);
        Answer(bruna);
        AwaitEnd(stopped);
        // Just under half health, the sphinx's next blow is expected to call for Strike instead of
        // Stop.
        foe.SetHealth(foe.GetMaxHealth() * 0.48f);
        var broken = AwaitBlow(40);
        Assert.Equal(BlowAnswer.Strike, GreatBlows.CallOf(broken));
        // The lesson from the first blow outlasts a call for something else. It is dropped only
        // after pim's strike has called this second blow off.
        Assert.True(GreatBlows.WarinessOf(foe)!.HasSeenThrough(bruna));
        Answer(fight.Heroes[2].Own());
        AwaitEnd(broken);
        Assert.True(broken.WasCalledOff);
        Assert.False(GreatBlows.WarinessOf(foe)!.HasSeenThrough(bruna));

        void Answer(Ability card)
        {
            fight.Party.ModifyMana(100);
            card.Recharge();
            Arena.For(0.3f);
            card.StartChannelling(target: foe);
        }
    }

    /// <summary>It had said so, and fell for the same door again as soon as the other tank had helped against a scarab.</summary>
    [Fact]
    public void A_foe_that_has_told_players_what_it_knows_keeps_to_it_though_the_other_card_was_spent()
    {
        var fight = Meet(["bruna", "tavi", "pim"], "substitute-sphinx");
        var (foe, bruna, tavi) = (fight.Foes[0], fight.Heroes[0].Own(), fight.Heroes[1].Own());
        var wariness = GreatBlows.WarinessOf(foe)!;
        bool isTold = false;
        using var watch = wariness.ObserveFooled.Subscribe(_ => isTold = true);
        var stopped = AwaitBlow(40, BlowAnswer.Stop);
        bruna.StartChannelling(target: foe);
        AwaitEnd(stopped);
        // Players have to be told first: the test is about a lesson that was already announced
        // when tavi's card is spent.
        Arena.Until(() => isTold, seconds: 1);
        fight.Party.ModifyMana(100);
        // Tavi's card is spent and not recharged, while bruna's is made ready. Bruna is then the
        // only one with a card to hand, yet the foe must not forget.
        tavi.StartChannelling(target: null);
        bruna.Recharge();
        Arena.For(2);
        Assert.True(wariness.HasSeenThrough(bruna));
        // A fallen tavi differs from a tavi without a card: now no other hero can stop the foe,
        // and it lets go of what it knew.
        fight.Heroes[1].Stats.SetHealth(0);
        Arena.For(0.3f);
        Assert.False(wariness.HasSeenThrough(bruna));
    }

    /// <summary>Plain rooms asked for timing alone: whoever has two tanks is to choose between them.</summary>
    [Theory]
    [InlineData("creaky-chair/wary")]
    [InlineData("ski-goblin/wary")]
    [InlineData("scarab-roller/wary")]
    public void Some_who_lead_no_fight_know_a_trick_the_second_time_too(string name)
    {
        var fight = Meet(["bruna", "tavi", "pim"], name);
        var (foe, bruna, tavi) = (fight.Foes[0], fight.Heroes[0].Own(), fight.Heroes[1].Own());
        // The second try with bruna fails, and that blow landing clears the lesson, so the third
        // try works. Tavi then works at once because his is another card.
        Assert.True(IsStoppedBy(bruna));
        Assert.False(IsStoppedBy(bruna));
        Assert.True(IsStoppedBy(bruna));
        Assert.True(IsStoppedBy(tavi));

        bool IsStoppedBy(Ability card)
        {
            foe.SetHealth(foe.GetMaxHealth());
            var blow = AwaitBlow(40, BlowAnswer.Stop);
            GetReady(fight);
            Arena.For(0.3f);
            card.StartChannelling(target: foe);
            AwaitEnd(blow);
            return blow.WasCalledOff;
        }
    }

    /// <summary>Their words tell players to break it. Whoever has done so must not be hit all the same, nor need another card.</summary>
    [Theory]
    [InlineData("landlord", "Rent Is Due")]
    [InlineData("janitor-mummy", "Big Flush")]
    public void Whoever_breaks_the_shield_of_a_foe_that_winds_up_stops_it_and_other_strikes_only_wear_it_down(string name, string blowName)
    {
        var fight = Meet(["pim", "bruna"], name);
        var (foe, flask) = (fight.Foes[0], fight.Heroes[0].Own());
        // Gets the opening blow out of the way, so that the named one can come once health is
        // below half.
        AwaitBlow(40).Cancel();
        foe.SetHealth(foe.GetMaxHealth() * 0.48f);
        Arena.Until(() => GreatBlows.FindWoundUp(Combat).Any(blow => blow.BaseModule.Name == blowName), 60);
        // Single also checks that no second blow is wound up at the same time.
        var blow = GreatBlows.FindWoundUp(Combat).Single();
        Arena.For(0.5f);
        Assert.Equal(BlowAnswer.Strike, GreatBlows.FindUse(flask, blow));
        // Bruna's hit must leave the blow in its Casting phase. Only then does the later stop
        // prove that it was pim's flask that broke the shield.
        fight.Heroes[1].Own().StartChannelling(target: null);
        Arena.For(0.5f);
        Assert.Equal(AbilityPhase.Casting, blow.Phase);

        fight.Party.ModifyMana(100);
        flask.Recharge();
        PressFirstCard();
        AwaitEnd(blow);
        Assert.True(blow.WasCalledOff);
        Assert.NotNull(GreatBlows.FindOpening(foe));
    }

    /// <summary>His lodgers stand nearer.</summary>
    [Theory]
    [InlineData(240, false)]
    [InlineData(240, true)]
    [InlineData(340, false)]
    [InlineData(340, true)]
    public void The_rent_is_paid_by_whoever_only_watches_and_not_by_whoever_presses_a_striker(int power, bool isPressed)
    {
        var fight = Begin(["pim", "bruna", "odell"], ["landlord"], power);
        Arena.For(3);
        fight.Foes[0].SetHealth(fight.Foes[0].GetMaxHealth() * 0.49f);
        // The shield going up is the sign that the rent blow has begun.
        Arena.Until(() => fight.Foes[0].Shield > 0, 10);
        var blow = GreatBlows.FindWoundUp(Combat).Single();
        Arena.For(1.5f);
        Assert.Equal(BlowAnswer.Strike, GreatBlows.FindUse(fight.Heroes[0].Own(), blow));
        if (isPressed) PressFirstCard();
        // The blow leaves Casting whether it is stopped or lands, so both cases go on from here.
        // The shield must be gone in either.
        Arena.Until(() => blow.Phase != AbilityPhase.Casting, 6);
        Assert.Equal(isPressed, blow.WasCalledOff);
        Assert.Equal(0, fight.Foes[0].Shield);
    }
}
