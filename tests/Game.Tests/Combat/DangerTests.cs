using Talvik.Abilities;
using Talvik.Encounters;
using Talvik.Fight;
using Talvik.Stats;

namespace Game.Tests.Combat;

/// <summary>What players can answer decides a run, and weighs more from fight to fight.</summary>
public sealed class DangerTests : ArenaTests
{
    private const int Fights = 5;

    /// <summary>The first one hurts, and does not end a run; what the great boss throws nearly does.</summary>
    [Fact]
    public void What_players_miss_costs_them_more_with_each_fight_of_a_run()
    {
        float[] lost = [.. new[] { "vulture", "vulture", "vulture", "keepers/chairlift", "landlord" }.Select(LoseIn)];
        Assert.InRange(lost[0], 0.3f, 0.45f);
        Assert.Equal(lost.Order(), lost);
        Assert.Equal(Fights, lost.Distinct().Count());
        Assert.InRange(lost[^1], 0.6f, 0.85f);
    }

    /// <summary>Squads bring more from room to room, and need somebody to use it on.</summary>
    [Fact]
    public void Foes_who_are_met_late_in_a_run_last_longer()
    {
        float[] health = [.. Enumerable.Range(0, Fights).Select(place =>
        {
            var foe = Begin(["bruna", "odell"], ["vulture"]).Foes[0];
            Combat.MeasureFoes(power: 100, EncounterConfig.BoldnessAt(place, Fights));
            Assert.Equal(1, foe.HealthShare);
            return foe.Health;
        })];
        Assert.Equal(health.Order(), health);
        Assert.True(health[2] > 1.2f * health[0]);
    }

    /// <summary>Players have learned what a sign costs, and see no other one.</summary>
    [Fact]
    public void The_same_foe_takes_hardly_more_with_the_same_blow_one_fight_later()
    {
        float[] lost = [.. Enumerable.Range(0, Fights).Select(place => LoseIn("cactus-kid", place))];
        Assert.All(lost.Zip(lost.Skip(1)), static fights => Assert.InRange(fights.Second / fights.First, 1, 1.42f));
    }

    /// <summary>Nobody can answer those, however strong their maker is.</summary>
    [Theory]
    [InlineData("vulture")]
    [InlineData("keepers/chairlift")]
    [InlineData("landlord")]
    public void Nobody_who_is_more_than_half_well_falls_to_plain_hits_within_some_seconds(string foe)
    {
        var fight = Begin(["bruna", "odell"], [foe]);
        Combat.MeasureFoes(power: 5000, pairs: 1);
        var hero = fight.Heroes[0].Stats;
        hero.SetHealth(0.5f * hero.GetMaxHealth());
        Throughout(seconds: 3.5f, () => Strike(fight.Foes[0], hero, share: 0.2f, isUnannounced: true));
        Assert.InRange(hero.HealthShare, 0.3f, 0.45f);
    }

    /// <summary>Half of everybody's health went in a second, and nobody knew what had happened.</summary>
    [Fact]
    public void What_nobody_can_stop_is_seen_on_the_floor_before_it_lands()
    {
        var fight = Begin(["bruna", "pim", "odell"], ["keepers/family-trunk/level-1"]);
        Arena.For(1);
        var trunk = fight.Foes[0];
        trunk.SetHealth(0.45f * trunk.GetMaxHealth());
        var blow = trunk.ComponentCache.GetCachedComponent<AbilitySet>()!.Abilities.First(static ability => ability.Name == "Four Generations");
        Arena.Until(() => blow.Phase == AbilityPhase.Casting, 6);
        Arena.For(0.5f);
        Assert.Equal(fight.Heroes.Select(static hero => hero.Stats).ToHashSet(), Assert.Single(blow.Rings).FindStruck().ToHashSet());
        Assert.True(blow.RemainingCharge > 1);
    }

    private float LoseIn(string foe, int place)
    {
        var fight = Begin(["bruna", "odell"], [foe]);
        Combat.MeasureFoes(power: 100, EncounterConfig.BoldnessAt(place, Fights), pairs: 1);
        var hero = fight.Heroes[0].Stats;
        Strike(fight.Foes[0], hero, share: 0.6f, isUnannounced: false);
        return 1 - hero.HealthShare;
    }

    private static void Strike(BaseStats foe, BaseStats hero, float share, bool isUnannounced) =>
        hero.ModifyHealth(new HealthChangedSource(foe, -share * hero.GetMaxHealth()) { IsUnannounced = isUnannounced, IgnoreEvasion = true });
}
