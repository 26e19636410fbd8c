using Talvik.Abilities;
using Talvik.Fight;
using Talvik.Parties;
using Talvik.Stats;

namespace Game.Tests.Combat;

/// <summary>What players can answer decides a run, and weighs more from fight to fight.</summary>
public sealed class DangerTests : ArenaTests
{
    private const int Fights = 5;

    /// <summary>The first one hurts, and does not end a run. Bosses take less from each, as they strike all of them.</summary>
    [Fact]
    public void What_players_miss_costs_them_more_with_each_fight_of_a_run()
    {
        float[] lost = [.. new[] { "vulture", "vulture", "vulture" }.Select(LoseIn)];
        Assert.InRange(lost[0], 0.35f, 0.52f);
        Assert.InRange(lost[1], lost[0] + 0.05f, 0.6f);
        Assert.Equal(lost.Order(), lost);
        Assert.Equal(lost.Length, lost.Distinct().Count());
        Assert.InRange(LoseIn("keepers/chairlift", Fights - 2), 0.45f, 0.52f);
        Assert.InRange(LoseIn("landlord", Fights - 1), 0.45f, 0.66f);
    }

    /// <summary>The very first ring felled a hero who was nearly well, and left the others with a tenth of their health.</summary>
    [Fact]
    public void The_first_great_blow_of_a_mini_boss_takes_a_third_and_later_ones_half()
    {
        Begin(["bruna", "pim", "odell"], ["mummys-mummy"], power: 2000);
        Combat.MeasureFoes(power: 2000, boldness: 2.5f, pairs: 2);
        var party = Arena.Service<IPartyService>().LocalPlayerPartyValue!;
        List<float> worst = [];
        Ability? last = null;
        Throughout(seconds: 40, () =>
        {
            foreach (var hero in party.Members) hero.Stats.SetHealth(hero.Stats.GetMaxHealth());
            var blow = GreatBlows.FindWoundUp(Combat).FirstOrDefault(static blow => GreatBlows.AnswerTo(blow) != BlowAnswer.Wait);
            if (blow != null && blow != last) worst.Add(0);
            last = blow;
            if (blow != null) worst[^1] = MathF.Max(worst[^1], party.Members.Max(hero => Arena.Service<BlowAnswerService>().FindLoss(hero.Stats)));
        });
        Assert.InRange(worst[0], 0.15f, 0.34f);
        Assert.InRange(worst.Max(), 0.4f, 0.51f);
    }

    /// <summary>Squads bring more from room to room, and need somebody to use it on.</summary>
    [Fact]
    public void Foes_who_are_met_late_in_a_run_last_longer()
    {
        float[] health = [.. Enumerable.Range(0, Fights).Select(place =>
        {
            var foe = Begin(["bruna", "odell"], ["vulture"]).Foes[0];
            Combat.MeasureFoes(power: 100, Arena.Service<DangerConfig>().BoldnessAt(place, Fights));
            Assert.Equal(1, foe.HealthShare);
            return foe.Health;
        })];
        Assert.Equal(health.Order(), health);
        Assert.True(health[2] > 1.2f * health[0]);
    }

    /// <summary>Seven signs and forty seconds, in a room that players had read to be easy. Great bosses stay great.</summary>
    [Theory]
    [InlineData("vulture", 0.1f, 0.35f)]
    [InlineData("keepers/chairlift", 0.45f, 0.75f)]
    [InlineData("landlord", 1, 1)]
    public void Foes_whom_a_squad_has_outgrown_fall_sooner(string foe, float least, float most)
    {
        Assert.InRange(HealthAt(threat: 0.5f) / HealthAt(threat: 0.9f), least, most);

        float HealthAt(float threat)
        {
            var fight = Begin(["bruna", "odell"], [foe]);
            int squad = Arena.Service<IPartyService>().PlayerStrength;
            Combat.MeasureFoes(power: squad, boldness: 2.5f, pairs: 1, threat: (int)(threat * squad));
            return fight.Foes[0].GetMaxHealth();
        }
    }

    /// <summary>Three of five were gone after two blows, and nobody could turn that fight any more.</summary>
    [Fact]
    public void Of_all_whom_great_blows_would_fell_together_only_the_one_who_is_worst_off_falls()
    {
        var fight = Begin(["bruna", "pim", "odell"], ["landlord"]);
        BaseStats[] heroes = [.. fight.Heroes.Select(static hero => hero.Stats)];
        foreach (var (hero, share) in heroes.Zip([0.3f, 0.2f, 0.25f]))
        {
            hero.Config!.BaseEvasion = 0;
            hero.SetHealth(share * hero.GetMaxHealth());
        }
        var blow = GreatBlows.Of(fight.Foes[0]).First(static blow => blow.Name == "Service Charge");
        blow.StartChannelling(target: null);
        Arena.For(0.3f);
        var answers = Arena.Service<BlowAnswerService>();
        Assert.Equal([false, true, false], heroes.Select(hero => answers.FindLoss(hero) >= hero.HealthShare));
        Arena.Until(() => blow.Phase != AbilityPhase.Casting, seconds: 5);
        Arena.For(0.5f);
        Assert.Equal([false, true, false], heroes.Select(static hero => hero.IsDead));
        Strike(fight.Foes[0], heroes[0], share: 1, isUnannounced: false); // the second of a pair
        Assert.InRange(heroes[0].HealthShare, 0.03f, 0.09f);
    }

    /// <summary>
    /// One late answer laid both tanks on the floor, and players thought the fight decided. Then it took half, and they won with all of their potions.
    /// </summary>
    [Theory]
    [InlineData(1, 0.42f, 0.44f)]
    [InlineData(0.45f, 0.05f, 0.1f)]
    [InlineData(0.3f, 0, 0)]
    public void One_great_blow_of_a_great_boss_asks_for_a_potion_and_fells_only_who_was_badly_hurt(float before, float least, float most)
    {
        var fight = Begin(["bruna", "odell"], ["count-attendance"]);
        Combat.MeasureFoes(power: 5000, boldness: 3, pairs: 2);
        var hero = fight.Heroes[0].Stats;
        hero.SetHealth(before * hero.GetMaxHealth());
        Strike(fight.Foes[0], hero, share: 0.9f, isUnannounced: false);
        Assert.InRange(hero.HealthShare, least, most);
        if (hero.IsDead) return;
        Throughout(seconds: 0.5f, () => Strike(fight.Foes[0], hero, share: 0.2f, isUnannounced: true));
        Assert.False(hero.IsDead); // players find time to heal
    }

    /// <summary>With most signs answered the bar of a boss fell by a twentieth in half a minute.</summary>
    [Fact]
    public void Each_right_answer_takes_a_visible_piece_of_a_great_boss()
    {
        var fight = Meet(["bruna", "pim", "odell"], "landlord");
        var boss = fight.Foes[0];
        var blow = AwaitBlow();
        Arena.For(0.2f);
        float before = boss.HealthShare;
        PressFirstCard();
        AwaitEnd(blow);
        Assert.True(blow.WasCalledOff);
        Assert.InRange(before - boss.HealthShare, 0.024f, 0.1f);
    }

    /// <summary>Players who always have to answer choose nothing.</summary>
    [Fact]
    public void Every_second_blow_of_a_great_boss_can_be_borne()
    {
        var fight = Begin(["bruna", "pim", "odell"], ["sandmaster"], power: 3000);
        var answers = Arena.Service<BlowAnswerService>();
        List<float> worst = [];
        Ability? last = null;
        Throughout(seconds: 60, () =>
        {
            foreach (var hero in fight.Heroes) hero.Stats.SetHealth(hero.Stats.GetMaxHealth());
            var blow = GreatBlows.FindWoundUp(Combat).FirstOrDefault(static blow => GreatBlows.AnswerTo(blow) != BlowAnswer.Wait);
            if (blow != null && blow != last) worst.Add(0);
            last = blow;
            if (blow != null) worst[^1] = MathF.Max(worst[^1], fight.Heroes.Max(hero => answers.FindLoss(hero.Stats)));
        });
        Assert.InRange(worst.Count(static loss => loss is > 0.2f and < 0.34f), 2, worst.Count - 2);
        Assert.Contains(worst, static loss => loss > 0.45f);
    }

    /// <summary>Players have learned what a sign costs, and see no other one.</summary>
    [Fact]
    public void The_same_foe_takes_hardly_more_with_the_same_blow_one_fight_later()
    {
        float[] lost = [.. Enumerable.Range(0, Fights).Select(place => LoseIn("cactus-kid", place))];
        Assert.All(lost.Zip(lost.Skip(1)), static fights => Assert.InRange(fights.Second / fights.First, 1, 1.42f));
    }

    /// <summary>One word missed felled somebody in a fight that was called easy.</summary>
    [Theory]
    [InlineData("vulture", 0.5f, 0.36f)]
    [InlineData("vulture", 1, 0.55f)]
    [InlineData("keepers/chairlift", 0.5f, 0.36f)]
    [InlineData("landlord", 0.5f, 0.36f)]
    public void In_an_easy_fight_no_great_blow_takes_much_though_the_squad_is_hurt(string foe, float threat, float loss)
    {
        var fight = Begin(["bruna", "odell"], [foe]);
        int squad = Arena.Service<IPartyService>().PlayerStrength;
        var hero = fight.Heroes[0].Stats;
        hero.SetHealth(0.1f * hero.GetMaxHealth());
        fight.Party.TakeStock();
        Combat.MeasureFoes(power: squad, boldness: 2.5f, pairs: 1, threat: (int)(threat * squad));
        hero.SetHealth(hero.GetMaxHealth());
        Strike(fight.Foes[0], hero, share: 0.9f, isUnannounced: false);
        Assert.InRange(1 - hero.HealthShare, loss - 0.1f, loss + 0.01f);
    }

    /// <summary>Nobody can answer those, however strong their maker is. A great boss wears heroes down much faster.</summary>
    [Theory]
    [InlineData("vulture", 0.28f, 0.45f)]
    [InlineData("keepers/chairlift", 0.28f, 0.45f)]
    [InlineData("landlord", 0.05f, 0.25f)]
    public void Nobody_who_is_more_than_half_well_falls_to_plain_hits_within_some_seconds(string foe, float least, float most)
    {
        var fight = Begin(["bruna", "odell"], [foe]);
        Combat.MeasureFoes(power: 5000, pairs: 1);
        var hero = fight.Heroes[0].Stats;
        hero.SetHealth(0.5f * hero.GetMaxHealth());
        Throughout(seconds: 3.5f, () => Strike(fight.Foes[0], hero, share: 0.2f, isUnannounced: true));
        Assert.InRange(hero.HealthShare, least, most);
    }

    /// <summary>A third of everybody's health went in a second, and nobody knew what had happened.</summary>
    [Fact]
    public void What_the_first_mini_boss_does_to_everybody_has_a_sign_and_an_answer()
    {
        var fight = Begin(["bruna", "pim", "odell"], ["keepers/family-trunk/level-1"]);
        Arena.For(1);
        var trunk = fight.Foes[0];
        trunk.SetHealth(0.45f * trunk.GetMaxHealth());
        var blow = GreatBlows.Of(trunk).Single(static blow => blow.Name == "Four Generations");
        Arena.Until(() => blow.Phase == AbilityPhase.Casting, 15);
        Arena.For(0.5f);
        Assert.Equal(BlowAnswer.Either, GreatBlows.AnswerTo(blow));
        Assert.Equal(fight.Heroes.Select(static hero => hero.Stats).ToHashSet(), Assert.Single(blow.Rings).FindStruck().ToHashSet());
    }

    private float LoseIn(string foe, int place)
    {
        var fight = Begin(["bruna", "odell"], [foe]);
        Combat.MeasureFoes(power: 100, Arena.Service<DangerConfig>().BoldnessAt(place, Fights), pairs: 1);
        var hero = fight.Heroes[0].Stats;
        Strike(fight.Foes[0], hero, share: 0.6f, isUnannounced: false);
        return 1 - hero.HealthShare;
    }

    private static void Strike(BaseStats foe, BaseStats hero, float share, bool isUnannounced) =>
        hero.ModifyHealth(new HealthChangedSource(foe, -share * hero.GetMaxHealth()) { IsUnannounced = isUnannounced, IgnoreEvasion = true });
}
