using Fights;
using Fights.Anything;
using Fights.Players;
using Talvik.Abilities;
using Talvik.Encounters;
using Talvik.Entities;
using Talvik.Fight;
using Talvik.Roster;

namespace Game.Tests.Combat;

/// <summary>Whole fights of the real heroes and foes. Thousands more: tools/Fights.</summary>
public class FightTests
{
    [Fact]
    public void Whoever_fights_whom_nothing_impossible_happens()
    {
        using var game = new FightGame(Play.Content);
        var fight = new AnyFight(game);
        var wrong = Enumerable.Range(0, 40).Select(fight.Play).Where(static outcome => outcome.Problem != null).ToList();
        Assert.True(wrong.Count == 0, string.Join('\n', wrong));
    }

    /// <summary>Auto-play does not wait for Sir Rattle's sword. Where it lands on two heroes it takes more than half of what they have left.</summary>
    [Theory]
    [InlineData("dust-bunny", 16, 0.5f)]
    [InlineData("creaky-chair", 19, 0.4f)]
    [InlineData("sir-rattle", 25, 0.25f)]
    public void The_first_heroes_win_in_about_the_time_that_was_planned(string foe, float planned, float health)
    {
        using var game = new FightGame(Play.Content);
        for (int seed = 0; seed < 5; seed++)
        {
            var fight = new Fight(game, new Lineup(["bruna", "pim", "odell"], [foe], ["candlewick"], Power: 200), seed);
            fight.Play(new AutoPlay(game), longest: 120);
            Assert.True(fight.IsWon);
            Assert.InRange(fight.Seconds, planned * 0.7f, planned * 1.3f);
            Assert.InRange(fight.Health, health, 1);
            Assert.All(fight.Heroes, static hero => Assert.False(hero.Stats.IsDead));
        }
    }

    /// <summary>Where no camera stands, the player counts as looking along z.</summary>
    [Theory]
    [InlineData(0, -2)]
    [InlineData(-2, 0)]
    public void A_great_foe_goes_behind_its_target_or_to_the_right_of_it(float x, float z)
    {
        using var game = new FightGame(Play.Content);
        var fight = new Fight(game, new Lineup(["bruna"], ["sir-rattle"], [], Power: 200), seed: 1);
        var (hero, foe) = (fight.Heroes[0].Transform, fight.Foes[0]);
        foe.Object.Get<CharacterMovement>()!.WarpTo(hero.Position + new Vector3(x, 0, z));
        game.For(5);
        var place = foe.Transform.Position - hero.Position;
        Assert.True(place.Z > -0.8f && place.X > -0.8f, $"It stands at {place}.");
    }

    /// <summary>Such a turn needs nobody, yet a foe looks whether its target is in reach before it casts anything.</summary>
    [Fact]
    public void Every_foe_who_has_lost_half_of_its_health_does_all_that_it_does_for_itself()
    {
        using var game = new FightGame(Play.Content);
        var bruna = game.Asset<CharacterConfig>("characters/bruna");
        List<string> missing = [];
        int turns = 0;
        foreach (var config in game.Assets.All<EnemyConfig>())
        {
            var fight = Fight.First(game, [bruna], new EncounterEvent { FrontRowObjects = [config] }, seed: 1);
            var (hero, foe) = (fight.Heroes[0].Stats, fight.Foes[0]);
            hero.IgnoreDamage = foe.IgnoreDamage = true;
            game.For(1);
            var own = foe.Object.Get<AbilitySet>()!.Abilities.FindAll(static ability => ability.TargetType == AbilityTargetType.Self
                && ability is not PassiveAbility { PassiveTriggerModule: not AbilityPassiveStatsTriggerModule });
            turns += own.Count;
            for (float left = 0.75f; left > 0.1f && own.Exists(IsMissing); left -= 0.001f)
            {
                foe.SetHealth(foe.GetMaxHealth() * left);
                game.For(0.1f);
            }
            missing.AddRange(own.Where(IsMissing).Select(ability => $"{config.Id}: {ability.Name}"));
        }
        Assert.True(missing.Count == 0, string.Join('\n', missing));
        Assert.True(turns > 0);

        static bool IsMissing(Ability ability) => double.IsNegativeInfinity(ability.BegunAt);
    }

    [Fact]
    public void A_foe_who_fights_the_tank_skis_into_the_healer()
    {
        using var game = new FightGame(Play.Content);
        var fight = new Fight(game, new Lineup(["bruna", "odell"], ["ski-goblin"], [], Power: 100), seed: 1);
        var healer = fight.Heroes[1].Stats;
        game.Until(() => healer.HealthShare < 1, seconds: 15);
        Assert.Equal(fight.Heroes[0].Stats, fight.Foes[0].Object.Get<TargetTracker>()!.Target);
    }
}
