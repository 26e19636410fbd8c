using Fights;
using R3;
using Talvik.Abilities;

namespace Game.Tests.Combat;

/// <summary>Foes show what they will ask for next. Players keep a card for that if it says so; else foes wait for it.</summary>
public sealed class ForesightTests : ArenaTests
{
    [Fact]
    public void A_blow_is_announced_once_somebody_can_answer_it_and_then_waits_for_no_card()
    {
        var card = Meet(["bruna", "odell"], "creaky-chair").Heroes[0].Own();
        card.StartChannelling(target: null);
        Throughout(seconds: 8, () =>
        {
            if (card.RemainingChargeValue < 5) card.ChargeModule.StartCharging(); // it is never back in time
            Assert.Null(GreatBlows.FindForetold(Combat));
            Assert.False(GreatBlows.IsAnyWoundUp(Combat));
        });
        card.Recharge();
        Arena.Until(() => GreatBlows.FindForetold(Combat) != null, seconds: 0.5f);
        var next = GreatBlows.FindForetold(Combat)!;
        card.StartChannelling(target: null);
        Assert.Same(next, AwaitBlow(4.5f));
        AwaitEnd(next);
        Assert.Equal((false, false), (next.WasCalledOff, card.CanCast(target: null)));
    }

    /// <summary>A card called for help, and a moment later a foe made use of it that the only healer had none any more.</summary>
    [Theory]
    [InlineData(0.1f, true)]
    [InlineData(1, false)]
    public void Whoever_has_healed_because_the_card_said_so_can_answer_the_next_blow(float health, bool isInTime)
    {
        var fight = Meet(["bruna", "odell"], "staring-portrait");
        var healer = fight.Heroes[1];
        fight.Heroes[0].Stats.SetHealth(fight.Heroes[0].Stats.GetMaxHealth() * 0.6f); // he is after somebody who looks hurt
        Arena.Until(() => GreatBlows.FindForetold(Combat) != null, seconds: 40);
        Arena.For(1);
        fight.Heroes[0].Stats.SetHealth(fight.Heroes[0].Stats.GetMaxHealth() * MathF.Min(health, 0.6f));
        Press(slot: 1);
        Arena.Until(() => healer.AbilitySet.Card!.Phase == AbilityPhase.Cooldown, seconds: 3);
        fight.Heroes[0].Stats.SetHealth(fight.Heroes[0].Stats.GetMaxHealth() * 0.5f);
        var blow = AwaitBlow(30);
        bool couldAnswer = false;
        Arena.Until(() =>
        {
            couldAnswer |= healer.ReadyCard != null;
            return blow.Phase != AbilityPhase.Casting;
        }, seconds: 12);
        Assert.Equal(isInTime, couldAnswer);
    }

    [Theory]
    [InlineData("creaky-chair", "candlewick", "vulture")]
    [InlineData("sandmaster")]
    public void Each_blow_that_takes_turns_is_announced_some_seconds_ahead_and_comes_next(params string[] foes)
    {
        Meet(["bruna", "odell", "pim"], foes);
        Ability? foretold = null;
        float ahead = 0;
        int kept = 0;
        Throughout(seconds: 60, () =>
        {
            if (GreatBlows.FindWoundUp(Combat).FirstOrDefault() is { } blow)
            {
                if (foretold == null) return;
                Assert.Same(foretold, blow);
                Assert.InRange(ahead, 2.2f, 6);
                (foretold, ahead) = (null, 0);
                kept++;
            }
            else if (GreatBlows.FindForetold(Combat) is { } next)
            {
                Assert.True(foretold == null || foretold == next);
                foretold = next;
                ahead += FightGame.FrameTime;
            }
        });
        Assert.InRange(kept, 4, 12);
    }

    /// <summary>With the next sign after three seconds all mana went into answers, and nobody had a plan of their own.</summary>
    [Theory]
    [InlineData(true, 5.9f, 8)]
    [InlineData(false, 2, 5.5f)]
    public void Whoever_meets_a_word_well_is_asked_for_nothing_for_some_seconds(bool isMet, float atLeast, float atMost)
    {
        var fight = Meet(["bruna", "odell", "pim"], "creaky-chair", "candlewick", "dust-bunny");
        Combat.MeasureFoes(power: 200, boldness: 2.5f, pairs: 1); // who press the player most, and are too well for a pair
        for (int i = 0; i < 3; i++)
        {
            var blow = AwaitBlow();
            GetReady(fight);
            Arena.For(0.5f);
            if (isMet) Press(GreatBlows.CallOf(blow) == BlowAnswer.Stop ? 0 : 2);
            Arena.Until(() => !GreatBlows.IsAnyWoundUp(Combat), seconds: 6);
            Assert.Equal(isMet, blow.WasCalledOff);
            foreach (var foe in fight.Foes) foe.SetHealth(foe.GetMaxHealth());
            float free = 0;
            Arena.Until(() =>
            {
                free += FightGame.FrameTime;
                return GreatBlows.IsAnyWoundUp(Combat);
            }, seconds: 15);
            Assert.InRange(free, atLeast, atMost);
        }
    }

    /// <summary>Whoever always spends all mana on other cards would never be struck again.</summary>
    [Fact]
    public void An_announced_blow_comes_however_long_there_is_no_mana_for_its_answer()
    {
        var party = Meet(["bruna", "odell", "pim"], "creaky-chair").Party;
        int blows = 0;
        bool isWoundUp = false;
        Throughout(seconds: 40, () =>
        {
            party.ModifyMana(-party.Mana);
            if (isWoundUp != GreatBlows.IsAnyWoundUp(Combat) && (isWoundUp = !isWoundUp)) blows++;
        });
        Assert.InRange(blows, 3, 8);
    }

    /// <summary>It gets its occasion only then, and would say so.</summary>
    [Fact]
    public void Nobody_speaks_or_strikes_before_what_was_announced()
    {
        var fight = Meet(["bruna", "odell", "pim"], "vulture", "creaky-chair");
        var stare = GreatBlows.Of(fight.Foes[0]).First();
        bool speaks = false;
        using var words = GreatBlows.ObserveComing(stare, Combat).Subscribe(_ => speaks = true);
        Arena.Until(() => GreatBlows.FindForetold(Combat) is { } next && next != stare, seconds: 40);
        var foretold = GreatBlows.FindForetold(Combat);
        speaks = false;
        stare.ChargeModule.FullyCharge();
        fight.Heroes[2].Stats.SetHealth(1);
        Assert.Same(foretold, AwaitBlow(4));
        Assert.False(speaks);
    }

    /// <summary>A great trick brought a boss down to its next act, which asked for another card than the one that was kept.</summary>
    [Theory]
    [InlineData("sandmaster")]
    [InlineData("madame-avalanche")]
    public void What_a_boss_has_announced_comes_before_its_next_act(string name)
    {
        var fight = Begin(["bruna", "pim", "odell", "kez"], [name], power: 340);
        MakeHarmless(fight);
        var boss = fight.Foes[0];
        AwaitEnd(AwaitBlow()); // by then all stand close to each other
        Arena.Until(() => GreatBlows.FindForetold(boss) != null, seconds: 30);
        var announced = GreatBlows.FindForetold(boss)!;
        boss.SetHealth(boss.Held * boss.GetMaxHealth());
        Assert.True(boss.IsHeld);
        Assert.Same(announced, AwaitBlow(longest: 2));
    }

    /// <summary>Then it waits for whoever helps out.</summary>
    [Fact]
    public void Nobody_has_to_keep_a_card_for_a_role_that_is_missing()
    {
        Meet(["pim", "odell"], "creaky-chair");
        Throughout(seconds: 20, () => Assert.Null(GreatBlows.FindForetold(Combat)));
    }
}
