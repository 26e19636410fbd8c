using Engine.Loop;
using Fights;
using R3;
using Talvik.Abilities;
using Talvik.Fight;
using Talvik.Stats;

namespace Game.Tests.Combat;

/// <summary>Great blows that come only if somebody plays a card that strikes.</summary>
public sealed class TrapTests : ArenaTests
{
    /// <summary>On a slow machine the last moment of its clock passed within one frame, and it struck all who had waited.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(1.5f)]
    [InlineData(2)]
    public void Whoever_waits_is_spared_however_slow_the_machine_and_fast_the_game(float speed)
    {
        Meet(["bruna", "odell"], "coffin-mimic");
        var trap = AwaitBlow(60, BlowAnswer.Wait);
        while (trap.Phase == AbilityPhase.Casting)
        {
            Arena.Loop.Clock.Scale = speed;
            Arena.Host.Step(Clock.LongestStep);
        }
        Arena.Loop.Clock.Scale = 1;
        Assert.True(trap.WasCalledOff);
    }

    /// <summary>
    /// Whether foes stand apart or in a bunch, near or far. A card that says nothing may be pressed, and one that says so must not.
    /// </summary>
    /// <param name="after">Seconds from the trap's beginning to the press.</param>
    [Theory]
    [InlineData(false, 1.6f)]
    [InlineData(true, 1.6f)]
    [InlineData(false, 2.5f)]
    public void A_card_sets_off_a_trap_if_it_says_wait_and_no_other_does(bool isCharged, float after)
    {
        List<string> liars = [];
        int setOff = 0;
        foreach (string name in "bruna corin dom hollis juno kez marlo odell pim rook tavi vex".Split(' '))
        {
            foreach (string foes in (string[])["coffin-mimic", "dust-bunny coffin-mimic", "coffin-mimic dust-bunny dust-bunny"])
            {
                string friend = name == "odell" ? "bruna" : "odell";
                var hero = Meet(new Lineup([name, friend], foes.Split(' '), ["creaky-chair"], Power: 200, isCharged)).Heroes[0];
                var ability = isCharged ? hero.AbilitySet.Supercharge! : hero.Own();
                var trap = AwaitBlow(60, BlowAnswer.Wait);
                Arena.For(after);
                bool isWarned = Arena.Service<BlowAnswerService>().IsTrap(0);
                PressFirstCard();
                AwaitEnd(trap);
                if (!trap.WasCalledOff) setOff++;
                if (isWarned == trap.WasCalledOff) liars.Add($"{name} against {foes}");
            }
        }
        Assert.Empty(liars);
        Assert.InRange(setOff, 10, 36); // or it was no trap
    }

    /// <summary>Players took that for a blow that they had to prevent, and did the very thing that brings it.</summary>
    [Fact]
    public void Nobody_seems_to_be_in_danger_from_a_foe_who_only_wants_them_to_wait()
    {
        var fight = Meet(["pim", "odell"], "cactus-kid");
        AwaitBlow(60, BlowAnswer.Wait);
        Arena.For(0.2f);
        Assert.All(fight.Heroes, hero => Assert.Equal(0, Arena.Service<BlowAnswerService>().FindStake(hero.Stats)));
    }

    /// <summary>Foes say that plasters are fine, and some healers have nothing that does not also strike.</summary>
    [Fact]
    public void What_a_healer_does_sets_off_no_trap_and_is_never_in_vain()
    {
        var fight = Meet(["juno", "bruna"], "coffin-mimic");
        var trap = AwaitBlow(60, BlowAnswer.Wait);
        Arena.For(1.6f);
        Assert.Equal((false, true), (Arena.Service<BlowAnswerService>().IsTrap(0), Arena.Service<BlowAnswerService>().IsTrap(1)));
        PressFirstCard();
        AwaitEnd(trap);
        Assert.True(trap.WasCalledOff);
        fight.Foes[0].StormLeft = 1; // nothing hurts it
        Assert.Equal([false, true], fight.Heroes.Select(hero => GreatBlows.IsInVain(hero.Own(), Combat)));
    }

    /// <summary>Whoever counts along with the clock may be a blink too early.</summary>
    [Fact]
    public void A_card_that_is_pressed_as_a_trap_is_nearly_over_comes_right_after_it()
    {
        var hero = Meet(new Lineup(["bruna", "odell"], ["coffin-mimic"], ["creaky-chair"], Power: 200, false)).Heroes[0];
        var trap = AwaitBlow(60, BlowAnswer.Wait);
        Arena.Until(() => trap.RemainingCharge < 0.4f, 4);
        PressFirstCard();
        Arena.For(0.6f);
        Assert.True(trap.WasCalledOff);
        Assert.True(hero.Own().BegunAt > trap.BegunAt);
    }

    [Fact]
    public void A_card_that_recharges_is_refused_at_once_as_a_trap_is_nearly_over()
    {
        var hero = Meet(new Lineup(["bruna", "odell"], ["coffin-mimic"], ["creaky-chair"], Power: 200, false)).Heroes[0];
        var trap = AwaitBlow(60, BlowAnswer.Wait);
        hero.Own().Spend();
        Arena.Until(() => trap.RemainingCharge < 0.4f, 4);
        List<AbilityAvailabilityState> refusals = [];
        using var watch = hero.AbilitySet.AbilityCastFailed.Subscribe(refusals.Add);
        PressFirstCard();
        Assert.Equal([AbilityAvailabilityState.AbilityNotReady], refusals);
    }

    /// <summary>Nobody is punished for doing what they are told.</summary>
    [Fact]
    public void A_card_that_another_foe_asks_for_sets_off_no_trap()
    {
        var fight = Meet(["bruna", "odell"], "coffin-mimic", "creaky-chair");
        var trap = AwaitBlow(60, BlowAnswer.Wait);
        Arena.For(1.6f);
        Assert.True(Arena.Service<BlowAnswerService>().IsTrap(0));
        var blow = GreatBlows.Of(fight.Foes[1]).First();
        blow.StartChannelling(fight.Heroes[0].Stats);
        Arena.For(0.2f);
        Assert.False(Arena.Service<BlowAnswerService>().IsTrap(0));
        PressFirstCard();
        AwaitEnd(trap);
        Assert.True(trap.WasCalledOff);
    }

    /// <summary>The first lesson felled somebody who was nearly well, and left the others next to nothing.</summary>
    [Fact]
    public void Whoever_sets_off_a_trap_of_a_grim_boss_loses_half_of_their_health_at_most()
    {
        var fight = Begin(["bruna", "odell", "pim"], ["madame-avalanche"], power: 2500);
        Combat.MeasureFoes(power: 2500, boldness: 3, pairs: 1);
        foreach (var hero in fight.Heroes) hero.Stats.IgnoreDamage = true;
        fight.Foes[0].SetHealth(0.88f * fight.Foes[0].GetMaxHealth());
        var trap = AwaitBlow(60, BlowAnswer.Wait);
        Arena.For(1.6f);
        Dictionary<BaseStats, float> lost = fight.Heroes.ToDictionary(static hero => hero.Stats, static _ => 0f);
        using var watch = Combat.OnHealthChanged.Where(change => change.Source.Ability == trap && lost.ContainsKey(change.Target))
            .Subscribe(change => lost[change.Target] -= change.Delta / change.Target.GetMaxHealth());
        foreach (var hero in fight.Heroes) hero.Stats.IgnoreDamage = false;
        PressFirstCard();
        Arena.For(1);
        Assert.False(trap.WasCalledOff);
        Assert.InRange(lost.Values.Max(), 0.4f, 0.52f);
    }

    /// <summary>Players set them off on purpose: the card took more than the blow that came for it.</summary>
    [Theory]
    [InlineData("cactus-kid")]
    [InlineData("coffin-mimic")]
    [InlineData("tortoise")]
    [InlineData("sandmaster")]
    [InlineData("madame-avalanche")]
    public void The_card_that_sets_a_foe_off_does_nothing_to_it_and_everybody_feels_the_blow(string name)
    {
        var fight = Begin(["bruna", "pim", "odell", "kez"], [name], power: 340);
        var foe = fight.Foes[0];
        Arena.For(3);
        var trap = GreatBlows.Of(foe).First(static blow => GreatBlows.AnswerTo(blow) == BlowAnswer.Wait && !Storm.Has(blow));
        trap.StartChannelling(fight.Heroes[1].Stats);
        Arena.For(1.6f);
        var card = fight.Heroes[1].AbilitySet.UsualCard!;
        List<float> hits = [];
        using var watch = foe.OnHealthChanged.Where(change => change.Source.Ability == card).Subscribe(change => hits.Add(change.Delta));
        foreach (var hero in fight.Heroes) hero.Stats.SetHealth(hero.Stats.GetMaxHealth());
        Press(slot: 1);
        Arena.Until(() => trap.Phase != AbilityPhase.Casting, seconds: 1);
        Arena.For(1.2f);
        Assert.Equal([0], hits.Distinct());
        Assert.DoesNotContain(foe.StatusEffects!.ActiveEffectInstancesValue,
            effect => effect.Source is AbilityModule module && module.BaseAbility == card);
        Assert.All(fight.Heroes, static hero => Assert.True(hero.Stats.HealthShare < 0.95f, hero.Config.Name));
    }

    /// <summary>It is a temptation once, and dull the second time, whether or not the player gave in.</summary>
    [Theory]
    [InlineData(false, "cactus-kid", "cactus-kid", "cactus-kid")]
    [InlineData(true, "cactus-kid", "cactus-kid", "cactus-kid")]
    [InlineData(false, "cactus-kid", "coffin-mimic")]
    public void Players_have_to_sit_still_once_a_fight_at_most(bool givesIn, params string[] foes)
    {
        Meet(["bruna", "odell"], foes);
        var trap = AwaitBlow(60, BlowAnswer.Wait);
        Arena.For(1.6f);
        if (givesIn) PressFirstCard();
        AwaitEnd(trap);
        Arena.For(1);
        Assert.Equal(givesIn, !trap.WasCalledOff);
        Throughout(seconds: 60, () =>
            Assert.DoesNotContain(GreatBlows.FindWoundUp(Combat), static blow => GreatBlows.AnswerTo(blow) == BlowAnswer.Wait));
    }

    /// <summary>Whoever follows the word that was there a moment ago would set it off.</summary>
    [Fact]
    public void Nobody_sets_a_trap_while_a_friend_stands_open()
    {
        var fight = Meet(["bruna", "odell"], "cactus-kid", "creaky-chair");
        var (kid, chair) = (fight.Foes[0], fight.Foes[1]);
        var trap = GreatBlows.Of(kid).First(static blow => GreatBlows.AnswerTo(blow) == BlowAnswer.Wait);
        Arena.For(2);
        GreatBlows.Of(chair).First().StartChannelling(fight.Heroes[0].Stats);
        Arena.For(0.5f);
        GreatBlows.Of(chair).First().Cancel();
        Arena.Frame();
        Assert.NotNull(GreatBlows.FindOpening(chair));
        trap.Recharge();
        Arena.Until(() =>
        {
            if (GreatBlows.FindOpening(chair) != null) Assert.NotEqual(AbilityPhase.Casting, trap.Phase);
            return trap.Phase == AbilityPhase.Casting;
        }, 20);
    }

    [Fact]
    public void Whoever_is_pressed_just_as_a_trap_appears_keeps_still()
    {
        var door = Meet(["bruna", "odell"], "coffin-mimic", "creaky-chair").Heroes[0].Own();
        AwaitBlow(60, BlowAnswer.Wait);
        Arena.For(0.7f);
        Assert.Equal(AbilityPhase.Idle, door.Phase);
        PressFirstCard();
        Arena.For(0.4f);
        Assert.Equal(AbilityPhase.Idle, door.Phase);
        PressFirstCard();
        Assert.Equal(AbilityPhase.Casting, door.Phase);
    }
}
