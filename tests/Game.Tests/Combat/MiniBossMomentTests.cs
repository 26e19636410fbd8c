using Engine.Figures;
using Fights;
using R3;
using Talvik.Abilities;
using Talvik.Fight;
using Talvik.Stats;

namespace Game.Tests.Combat;

/// <summary>What players tell each other about the later mini-bosses.</summary>
public sealed class MiniBossMomentTests : ArenaTests
{
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_hall_monitor_locks_the_healer_up_until_the_others_open_the_locker_or_he_forgets_it(bool isOpened)
    {
        var fight = Meet(["bruna", "pim", "odell"], "hall-monitor/level-1");
        var odell = fight.Heroes[2].Stats;
        Weaken(fight.Foes[0], 0.75f);
        Arena.Until(() => odell.IsIncapacitated, seconds: 20);
        Assert.All(fight.Heroes[..2], static hero => Assert.False(hero.Stats.IsIncapacitated));
        if (isOpened) Combat.AliveEnemies.Single(static foe => foe.Id == "locker").SetHealth(0);
        Arena.Until(() => !odell.IsIncapacitated, seconds: isOpened ? 0.5f : 8);
    }

    /// <summary>A second blow at everybody came two seconds after the first, and nobody had kept a tank for it.</summary>
    [Fact]
    public void Once_his_clipboard_is_broken_the_hall_monitor_announces_his_whistle()
    {
        var monitor = Meet(["bruna", "pim", "odell"], "hall-monitor/level-1").Foes[0];
        Arena.Until(() => GreatBlows.FindWoundUp(Combat).Any(static blow => blow.Name == "Clipboard"), seconds: 30);
        monitor.ModifyShield(-monitor.Shield);
        Assert.Null(GreatBlows.FindOpening(monitor));
        Arena.For(0.2f);
        Assert.Equal("Whistle", GreatBlows.FindForetold(monitor)?.Name);
        Arena.For(1.8f);
        Assert.Empty(GreatBlows.FindWoundUp(Combat));
        Assert.Equal("Whistle", AwaitBlow(longest: 1.5f).Name);
        MakeDizzy(monitor);
        Assert.NotNull(GreatBlows.FindOpening(monitor));
    }

    /// <summary>It stopped where something new begins, and a rocket that players had earned took one hundredth.</summary>
    [Fact]
    public void A_card_that_strikes_an_open_mini_boss_takes_all_that_it_should_before_the_second_act()
    {
        var fight = Begin(["bruna", "pim", "odell"], ["keepers/prize-cactus"]);
        foreach (var hero in fight.Heroes) hero.Stats.IgnoreDamage = true;
        var cactus = fight.Foes[0];
        AwaitBlow(longest: 30);
        MakeDizzy(cactus);
        Assert.NotNull(GreatBlows.FindOpening(cactus));
        GetReady(fight);
        Arena.For(0.5f); // until players have read it
        cactus.SetHealth(0.36f * cactus.GetMaxHealth());
        float taken = 0;
        using var watch = Combat.OnHealthChanged.Where(hit => hit.Target == cactus && hit.Source.Ability == fight.Heroes[1].AbilitySet.UsualCard)
            .Subscribe(hit => taken += hit.Lost / cactus.GetMaxHealth());
        Press(slot: 1);
        Arena.For(1.5f);
        Assert.InRange(taken, 0.03f, 0.2f);
        AwaitBlow(answer: BlowAnswer.Strike);
    }

    /// <summary>What would hurt everybody most is shown in time and has an answer, like all else that hurts much.</summary>
    [Theory]
    [InlineData("substitute-sphinx/level-1", "Coffee Break")]
    [InlineData("sir-rattle/level-5", "Flying Armour")]
    public void A_striker_stops_what_a_mini_boss_throws_at_everybody_at_half_its_health(string foe, string name)
    {
        var fight = Meet(["bruna", "pim", "odell"], foe);
        Weaken(fight.Foes[0], 0.5f);
        Ability? blow = null;
        Arena.Until(() => (blow = GreatBlows.FindWoundUp(Combat).FirstOrDefault(one => one.Name == name)) != null, seconds: 30);
        Assert.InRange(blow!.RemainingCharge, 2, 3);
        fight.Party.ModifyMana(100);
        fight.Heroes[1].Own().Recharge();
        Press(slot: 1);
        AwaitEnd(blow);
        Assert.True(blow.WasCalledOff);
    }

    /// <summary>Players had kept a hammer for it. It never came, for they struck again whenever it stood open.</summary>
    [Fact]
    public void What_the_page_of_the_sphinx_promises_at_half_its_health_comes_though_it_stands_open_and_cards_are_ready()
    {
        var fight = Meet(["bruna", "pim", "kez", "odell"], "substitute-sphinx");
        var foe = fight.Foes[0];
        var stopped = AwaitBlow(20, BlowAnswer.Stop);
        Press(slot: 0);
        AwaitEnd(stopped);
        Weaken(foe, 0.49f);
        fight.Party.ModifyMana(100);
        Press(slot: 1);
        Arena.For(1);
        GetReady(fight);
        Assert.NotNull(GreatBlows.FindOpening(foe));
        Assert.False(GreatBlows.InvitesCards(foe, Combat)); // "Hit hard!" came back for a moment, and was broken off
        Arena.Until(() => GreatBlows.FindWoundUp(Combat).Any(), seconds: 2);
        Assert.Equal("Coffee Break", GreatBlows.FindWoundUp(Combat).Single().Name);
        Assert.Null(GreatBlows.FindOpening(foe));
    }

    /// <summary>After the best hit of a fight players looked at a lock for five seconds, and then had to win it once more.</summary>
    [Theory]
    [InlineData("tortoise")]
    [InlineData("sir-rattle/teacher")]
    public void Nothing_shelters_a_mini_boss_who_still_has_something_to_show(string name)
    {
        var fight = Meet(["bruna", "pim", "odell"], name);
        var foe = fight.Foes[0];
        Weaken(foe, 0.8f);
        foreach (float strike in (float[])[0.7f, 0.35f])
        {
            foe.ModifyHealth(new HealthChangedSource(fight.Heroes[1].Stats, -strike * foe.GetMaxHealth())
            {
                AbilityType = AbilityType.PhysicalAbility,
                IgnoreDefence = true,
            });
            Assert.False(foe.IsSheltered);
            Arena.For(0.5f);
        }
        Assert.True(foe.IsDead);
    }

    /// <summary>One lost a quarter of its health while nobody pressed anything, and players did not know why.</summary>
    [Fact]
    public void A_mini_boss_tires_only_by_plain_blows_which_take_more_in_a_long_fight()
    {
        var fight = Meet(["odell"], "sir-rattle/level-3");
        var foe = fight.Foes[0];
        Arena.For(18);
        float early = Strike();
        Arena.For(20);
        Assert.Equal(1 - early, foe.HealthShare, 0.001f);
        Assert.InRange(Strike(), early + 0.02f, early + 0.05f);

        float Strike()
        {
            float before = foe.HealthShare;
            foe.ModifyHealth(new HealthChangedSource(fight.Heroes[0].Stats, -1) { AbilityType = AbilityType.BasicAttack });
            return before - foe.HealthShare;
        }
    }

    /// <summary>Players have read of it, and it was over just as it got interesting.</summary>
    [Theory]
    [InlineData("cuckoo-clock", "Two O'Clock", 0.6f)]
    [InlineData("tortoise", "The Sprint", 0.3f)]
    [InlineData("snow-plough/level-1", "No Brakes", 0.25f)]
    [InlineData("keepers/prize-cactus", "In Flower", 0.3f)]
    [InlineData("sir-rattle/teacher", "Flying Sword", 0.3f)]
    public void A_mini_boss_has_health_left_for_its_second_act_however_hard_it_is_struck_before(string name, string part, float left)
    {
        var fight = Meet(["bruna", "pim", "odell"], name);
        var foe = fight.Foes[0];
        Arena.For(1);
        for (int i = 0; i < 3; i++)
        {
            foe.ModifyHealth(new HealthChangedSource(fight.Heroes[1].Stats, -0.5f * foe.GetMaxHealth())
            {
                AbilityType = AbilityType.PhysicalAbility,
                IgnoreDefence = true,
            });
        }
        Assert.InRange(foe.HealthShare, left, left + 0.1f);
        Arena.Until(() => GreatBlows.FindWoundUp(Combat).Any(blow => blow.Name == part), seconds: 12);
    }

    [Fact]
    public void The_snow_plough_brings_whoever_stands_furthest_away_to_the_front()
    {
        var fight = Meet(["bruna", "pim", "odell"], "snow-plough/level-1");
        var foe = fight.Foes[0];
        Arena.For(3);
        var furthest = fight.Heroes.MaxBy(DistanceTo)!;
        float before = DistanceTo(furthest);
        Weaken(foe, 0.5f);
        var ride = foe.ComponentCache.GetCachedComponent<AbilitySet>()!.Abilities.First(static ability => ability.Name == "Free Ride");
        Arena.Until(() => ride.Phase == AbilityPhase.InProgress, seconds: 20);
        Arena.Until(() => DistanceTo(furthest) < before - 1, seconds: 4);
        Assert.False(furthest.Stats.IsIncapacitated); // nobody had announced that

        float DistanceTo(Talvik.Entities.Character hero) => Vector3.Distance(hero.Stats.Transform.Position, foe.Transform.Position);
    }

    /// <summary>It goes for whoever heals. He sees nothing without it. Twice it goes, and twice he finds it again.</summary>
    [Fact]
    public void The_deputy_head_stands_open_when_his_head_is_smashed()
    {
        var fight = Meet(["bruna", "pim", "odell", "kez"], "deputy-head");
        var deputy = fight.Foes[0];
        var body = deputy.Object.GetBelow<Model>()!;
        foreach (float left in (float[])[0.75f, 0.35f])
        {
            Weaken(deputy, left);
            BaseStats? head = null;
            Arena.Until(() => (head = Combat.AliveEnemies.FirstOrDefault(static foe => foe.Id == "deputy-heads-head")) != null, seconds: 5);
            Assert.Equal("foe.deputyheadless", body.Figure);
            Assert.Same(fight.Heroes[2].Stats, GreatBlows.Of(head!).First().TargetModule.CheckForTarget());
            head!.SetHealth(0);
            Arena.Until(() => GreatBlows.FindOpening(deputy) != null, seconds: 5);
            Arena.Until(() => body.Figure == "foe.deputy", seconds: 6);
        }
    }

    [Theory]
    [InlineData("mummys-mummy", 0.6f, "foe.mummycardigan")]
    [InlineData("mummys-mummy", 0.3f, "foe.mummyvest")]
    [InlineData("one-adult", 0.5f, "foe.onethird")]
    public void Whoever_loses_a_coat_stands_open_and_looks_like_it(string name, float left, string look)
    {
        var foe = Meet(["bruna", "pim", "odell"], name).Foes[0];
        Weaken(foe, left);
        Arena.Until(() => GreatBlows.FindOpening(foe) != null, seconds: 5);
        Arena.Until(() => foe.Object.GetBelow<Model>()!.Figure == look, seconds: 1);
    }

    /// <summary>So players choose whom he hits.</summary>
    [Theory]
    [InlineData(1, 2)]
    [InlineData(2, 1)]
    public void The_half_built_snowman_throws_at_whoever_has_played_a_card_last(int first, int last)
    {
        var fight = Meet(["bruna", "pim", "odell"], "half-snowman");
        Arena.For(2);
        foreach (int slot in (int[])[first, last])
        {
            fight.Party.ModifyMana(100);
            fight.Heroes[slot].Own().Recharge();
            Press(slot);
            Arena.For(1);
        }
        var snowball = AwaitBlow(longest: 20);
        Assert.Equal("Who Was That?", snowball.Name);
        float[] before = [.. fight.Heroes.Select(static hero => hero.Stats.HealthShare)];
        foreach (var hero in fight.Heroes) hero.Stats.IgnoreDamage = false;
        AwaitEnd(snowball);
        Arena.For(0.5f);
        Assert.Equal(last, fight.Heroes.Index().MaxBy(hero => before[hero.Index] - hero.Item.Stats.HealthShare).Index);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_ski_judges_applause_heals_whoever_has_dared_to_stop_him_late(bool isLate)
    {
        var fight = Meet(["bruna", "odell"], "ski-judge");
        var jump = AwaitBlow(longest: 20);
        if (isLate) Arena.Until(() => GreatBlows.IsLate(jump), seconds: 5);
        var odell = fight.Heroes[1].Stats;
        odell.SetHealth(0.5f * odell.GetMaxHealth());
        fight.Party.ModifyMana(100);
        Press(slot: 0);
        AwaitEnd(jump);
        Assert.True(jump.WasCalledOff);
        float before = odell.HealthShare;
        Arena.For(6);
        Assert.Equal(isLate, odell.HealthShare > before + 0.05f);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Whoever_stops_the_big_hand_on_the_minute_has_their_card_back(bool isLate)
    {
        var fight = Meet(["pim", "odell"], "big-hand");
        var tick = AwaitBlow(longest: 20);
        if (isLate) Arena.Until(() => GreatBlows.IsLate(tick), seconds: 5);
        fight.Party.ModifyMana(100);
        Press(slot: 0);
        AwaitEnd(tick);
        Assert.True(tick.WasCalledOff);
        Arena.For(2.8f);
        Assert.Equal(isLate, fight.Heroes[0].AbilitySet.UsualCard!.Phase == AbilityPhase.Idle);
    }

    [Fact]
    public void Whoever_breaks_the_special_offer_gets_a_second_one_that_asks_for_another_card()
    {
        var fight = Meet(["pim", "bruna", "odell"], "keepers/special-offer");
        var first = AwaitBlow(longest: 20);
        Assert.Equal(BlowAnswer.Strike, GreatBlows.CallOf(first));
        fight.Party.ModifyMana(100);
        Press(slot: 0);
        AwaitEnd(first);
        Assert.True(first.WasCalledOff);
        Assert.Equal(BlowAnswer.Either, GreatBlows.CallOf(AwaitBlow(longest: 4)));
    }
}
