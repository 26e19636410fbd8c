using Fights;
using R3;
using Talvik.Abilities;
using Talvik.Fight;
using Talvik.Quests;
using Talvik.Settings;
using Talvik.Time;
using Talvik.UI;

namespace Game.Tests.Combat;

/// <summary>What happens when a boss has no health left, or hardly any.</summary>
public sealed class BossFallTests : ArenaTests
{
    [Fact]
    public void A_great_boss_takes_its_helpers_and_all_that_they_have_under_way_with_it()
    {
        var fight = Begin(["bruna", "odell"], ["landlord", "icicle-archer", "sir-rattle"]);
        var boss = fight.Foes[0];
        fight.Foes[2].ModifyShield(1e5f);
        Arena.Until(() => GreatBlows.FindWoundUp(Combat).Any() && ThrownByFoes() > 0, 30);
        var hero = fight.Heroes[0].Stats;
        boss.Fell();
        Arena.Frame();
        Assert.Empty(Combat.AliveEnemies);
        Assert.Equal(0, ThrownByFoes());
        float health = hero.Health;
        hero.Change(-1, by: boss);
        Assert.Equal(health, hero.Health);

        int ThrownByFoes() => Arena.Loop.Scenes.FindAll<AbilityVisualEffect>()
            .Count(static effect => effect.AbilitySource?.Stats is { } maker && !maker.IsPlayer());
    }

    /// <summary>A green ring stood round a hero all through the last picture of the Sphinx.</summary>
    [Fact]
    public void What_keeps_a_saved_hero_safe_is_seen_no_longer_than_the_boss_stands()
    {
        var fight = Begin(["bruna", "odell"], ["substitute-sphinx"]);
        var hero = fight.Heroes[0].Stats;
        hero.SetHealth(0.1f * hero.GetMaxHealth());
        Arena.For(0.3f);
        Press(slot: 1);
        Arena.Until(IsRingSeen, seconds: 2);
        fight.Foes[0].Fell();
        Arena.Frame();
        Assert.False(IsRingSeen());

        bool IsRingSeen() => hero.Object.Find("low/safety")!.ActiveInScene;
    }

    /// <summary>A beam came from the edge of the last picture, where nobody stood.</summary>
    [Fact]
    public void A_shot_that_still_flies_is_gone_when_the_squad_stands_round_a_fallen_boss()
    {
        var fight = Begin(["odell"], ["landlord"]);
        Arena.Until(IsShotSeen, seconds: 10);
        fight.Foes[0].Fell();
        Arena.Frame();
        Assert.False(IsShotSeen());

        bool IsShotSeen() => Arena.Loop.Scenes.FindAll<AbilityVisualEffectProjectile>()
            .Any(static shot => shot.AbilitySource?.Stats is { } maker && maker.IsPlayer());
    }

    [Theory]
    [InlineData("landlord", true)]
    [InlineData("sir-rattle", true)]
    [InlineData("great-aunt", true)]
    [InlineData("mop-ghost", false)]
    public void Only_a_boss_ends_its_fight(string foe, bool isEnd)
    {
        var fight = Meet(["bruna"], foe, "skullball");
        fight.Foes[0].Fell();
        Assert.Equal(isEnd, fight.Foes[1].IsDead);
    }

    /// <summary>A coffin falls with it, and would let out whoever is inside.</summary>
    [Fact]
    public void Nobody_comes_after_the_fall_of_a_boss()
    {
        var fight = Meet(["bruna"], "substitute-sphinx", "coffin-mimic");
        fight.Foes[0].Fell();
        Arena.For(3);
        Assert.Empty(Combat.AliveEnemies);
    }

    /// <summary>One hung head down through a sandcastle's hand, and got up inside it: the squad's usual places were there.</summary>
    [Fact]
    public void The_fallen_lie_out_of_a_boss_s_last_picture_and_get_up_beside_it()
    {
        var fight = Meet(["bruna", "odell", "kez", "pim"], "sandmaster");
        var middle = fight.Foes[0].Transform.Position;
        foreach (var hero in fight.Heroes[..3]) hero.Stats.SetHealth(0);
        fight.Party.GatherAround(fight.Foes[0], Vector2.UnitY, fight.Heroes[3].Stats);
        Assert.All(fight.Heroes[..3], hero => Assert.True(hero.Transform.Position.Z < middle.Z - 1));
        Assert.All(fight.Heroes[..3], hero => Assert.True(MathF.Abs(hero.Transform.Position.X - middle.X) > 2));
        fight.Party.CatchBreath();
        Assert.All(fight.Heroes, hero => Assert.Equal(hero.Gathers!.Value.Place, hero.Transform.Position));
        Assert.All(fight.Heroes, hero => Assert.True(Vector3.Distance(hero.Transform.Position, middle) > 1.2f));
    }

    /// <summary>Players saw backs, with the boss behind them, and whoever had felled it half behind a friend.</summary>
    [Theory]
    [InlineData("madame-avalanche", 0)]
    [InlineData("substitute-sphinx", 1)]
    [InlineData("snow-plough", 2)]
    public void Whoever_fells_a_boss_stands_right_beside_it_and_nobody_before_it(string foe, int slot)
    {
        var fight = Meet(["bruna", "odell", "kez"], foe);
        var (boss, winner) = (fight.Foes[0], fight.Heroes[slot]);
        var middle = boss.Transform.Position;
        for (int i = 0; i < 3; i++) fight.Heroes[i].Movement.WarpTo(middle + new Vector3(i - 1, 0, -2));
        fight.Party.GatherAround(boss, Vector2.UnitY, winner.Stats);
        Assert.All(fight.Heroes, hero => Assert.True(hero.Transform.Position.Z > middle.Z));
        Assert.All(fight.Heroes, hero => Assert.True(hero.Transform.Forward.Z < 0)); // their faces are seen
        Assert.NotEqual(winner, fight.Heroes.MaxBy(static hero => hero.Transform.Position.Z)); // the place behind it is a friend's
    }

    /// <summary>They are weaker than others of their kind, but the player sees the same name.</summary>
    [Fact]
    public void Whom_a_mini_boss_has_called_counts_for_the_quest()
    {
        var fight = Meet(["odell"], "hall-monitor");
        float beaten = 0;
        using var counting = Arena.Asset<RealmQuest>("quests/crypt/1").Objective.ObserveProgress().Subscribe(more => beaten += more);
        fight.Foes[0].Change(-0.55f * fight.Foes[0].GetMaxHealth());
        Arena.Until(() => Combat.AliveEnemies.Count() == 3, 15);
        fight.Foes[0].Fell();
        Assert.Equal(2, beaten);
    }

    /// <summary>Players lost most of their best card when its health locked in the middle, and its sign had asked for just that card.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_card_that_was_pressed_before_a_boss_begins_something_new_counts_whole(bool isPressed)
    {
        const float left = 0.8f;
        var fight = Meet(["pim", "bruna"], "sandmaster");
        var foe = fight.Foes[0];
        Weaken(foe, left);
        if (isPressed) PressFirstCard();
        Arena.For(0.3f);
        foe.ModifyHealth(new HealthChangedSource(fight.Heroes[0].Stats, -0.35f * foe.GetMaxHealth())
        {
            AbilityType = AbilityType.MagicalAbility,
            IgnoreDefence = true,
            HitsOpening = true,
        });
        Assert.Equal(isPressed, foe.HealthShare < left - 0.3f);
        Arena.Until(() => GreatBlows.FindWoundUp(Combat).Any(), 3);
    }

    /// <summary>Its last moments would be a mere wait.</summary>
    [Theory]
    [InlineData("keepers/family-trunk/level-1", true)]
    [InlineData("great-aunt", true)]
    [InlineData("hall-monitor", true)]
    [InlineData("landlord", false)]
    public void A_mini_boss_stands_open_once_when_it_is_as_good_as_beaten(string name, bool isOpen)
    {
        var foe = Meet(["odell"], name).Foes[0];
        Arena.For(0.5f);
        foe.SetHealth(foe.GetMaxHealth() * 0.2f);
        Arena.Frame();
        Assert.Null(GreatBlows.FindOpening(foe));
        foe.SetHealth(foe.GetMaxHealth() * 0.14f);
        Arena.Frame();
        if (isOpen) Arena.Until(() => GreatBlows.FindOpening(foe) != null, 6); // its second act comes first
        Assert.Equal((isOpen, 1), (GreatBlows.FindOpening(foe) != null, GreatBlows.WeaknessOf(foe))); // nobody has earned more
        Arena.For(6);
        foe.SetHealth(foe.GetMaxHealth() * 0.1f);
        Arena.Frame();
        Assert.Null(GreatBlows.FindOpening(foe));
    }

    /// <summary>Whoever has seen it before need not wait, nor whoever lets the game play by itself.</summary>
    [Theory]
    [InlineData(false, false, 1.4f, 7)] // here until he has faded, since no room tells that its fight is over
    [InlineData(true, false, 0.4f, 5.5f)]
    [InlineData(false, true, 0, 0.1f)]
    public void The_game_holds_its_breath_for_last_words(bool autoPlay, bool isSkipped, float shortest, float longest)
    {
        Arena.Service<SettingsService>().SetAutoPlayActive(autoPlay);
        var (falls, visible) = (Arena.Service<BossFallService>(), HudElement.All);
        using var watching = Arena.Service<UIService>().ObserveHudVisible().Subscribe(now => visible = now);
        var fight = Meet(["bruna"], "landlord");
        fight.Foes[0].Fell();
        if (isSkipped) falls.Skip();
        float passed = 0;
        while (visible == HudElement.None && passed < 10)
        {
            Arena.Frame();
            passed += FightGame.FrameTime;
        }
        Assert.InRange(passed, shortest, longest);
    }

    /// <summary>Then there is nothing to celebrate: the player reads how the run ended.</summary>
    [Fact]
    public void Nobody_looks_at_a_boss_that_falls_after_the_squad()
    {
        var fight = Meet(["bruna"], "landlord", "skullball");
        fight.Heroes[0].Stats.IgnoreDamage = false;
        fight.Heroes[0].Stats.Fell();
        var visible = HudElement.All;
        using var watching = Arena.Service<UIService>().ObserveHudVisible().Subscribe(now => visible = now);
        fight.Foes[0].Fell();
        Assert.Equal((HudElement.All, true), (visible, fight.Foes[1].IsDead));
    }

    /// <summary>A healer can still be pressed then, but nothing must draw the eye away.</summary>
    [Fact]
    public void No_showtime_and_no_summon_breaks_into_the_fall()
    {
        var fight = Begin(["odell", "bruna"], ["landlord"]);
        Arena.For(1);
        fight.Heroes[0].Stats.SetHealth(fight.Heroes[0].Stats.GetMaxHealth() / 2);
        fight.Party.ModifyMana(100);
        fight.Heroes[0].Own().Recharge();
        var summon = fight.Party.PartyAbilitySet.SetSummon(Arena.Asset<Ability>("summons/marching-band-ghost"))!;
        Assert.NotEqual(AbilityAvailabilityState.CannotCastOther, fight.Party.PartyAbilitySet.CanCast(summon));
        fight.Foes[0].Fell();
        Arena.Frame();
        PressFirstCard();
        Assert.Equal(AbilityAvailabilityState.CannotCastOther, fight.Party.PartyAbilitySet.CanCast(summon));
        Assert.True(fight.Heroes[0].Own().BegunAt > 1);
        Assert.Null(Combat.ShowTimeInstance.Ability);
    }

    /// <summary>What it had begun with them would go on after the victory.</summary>
    [Theory]
    [InlineData("madame-avalanche", typeof(AbilityBuryModule))]
    [InlineData("count-attendance", typeof(AbilityRollCallModule))]
    public void A_boss_that_falls_lets_go_of_the_heroes(string name, Type deed)
    {
        var fight = Begin(["bruna", "pim", "odell"], [name], power: 340);
        var boss = fight.Foes[0];
        Weaken(boss, 0.7f);
        var begun = boss.Object.Get<AbilitySet>()!.Abilities.First(ability => ability.OnCastModules.Exists(module => module.GetType() == deed));
        Arena.Until(() => begun.BegunAt > 0, seconds: 20);
        Arena.For(name == "madame-avalanche" ? 0.3f : 1.3f);
        boss.Fell();
        Arena.For(7); // a snowball may still fly, and leaves a chill for 4 s
        Assert.Empty(Combat.AliveEnemies);
        Assert.DoesNotContain(fight.Heroes, static hero => hero.Stats.StatusEffects!.ActiveEffectInstancesValue.Count > 0);
    }

    [Fact]
    public void Heroes_below_the_snow_grow_weak_but_do_not_fall_to_it()
    {
        var fight = Begin(["bruna", "pim", "odell"], ["madame-avalanche"], power: 340);
        fight.Foes[0].SetHealth(fight.Foes[0].GetMaxHealth() * 0.76f);
        foreach (var hero in fight.Heroes) hero.Stats.Disarm(); // nobody digs
        List<float> left = [];
        using var watching = Combat.OnHealthChanged.Where(static change => change.Source.StatusEffect?.EffectName == "Snowed in")
            .Subscribe(change => left.Add(change.Target.HealthShare));
        Arena.Until(() => left.Count > 0, seconds: 20);
        foreach (var hero in fight.Heroes) hero.Stats.SetHealth(hero.Stats.GetMaxHealth() * 0.14f);
        Arena.Until(() =>
        {
            foreach (var hero in fight.Heroes.Select(static hero => hero.Stats).Where(static hero => hero.HealthShare < 0.099f))
                hero.SetHealth(hero.GetMaxHealth() * 0.14f); // she throws snowballs, too
            return left.Count > 5;
        }, seconds: 8);
        Assert.InRange(left.Min(), 0.099f, 0.11f);
    }

    [Fact]
    public void Whoever_leaves_in_that_moment_takes_nothing_of_it_along()
    {
        var (time, visible) = (Arena.Service<TimeService>(), HudElement.All);
        using var watching = Arena.Service<UIService>().ObserveHudVisible().Subscribe(now => visible = now);
        var fight = Meet(["bruna"], "landlord");
        float pace = time.TimeScaleFactor.Value;
        fight.Foes[0].Fell();
        Arena.For(0.2f);
        Assert.True(time.TimeScaleFactor.Value < pace);
        fight.Foes[0].Object.Destroy();
        Arena.For(1);
        Assert.Equal((pace, HudElement.All), (time.TimeScaleFactor.Value, visible));
    }
}
