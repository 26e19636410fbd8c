using Fights;
using Fights.Anything;
using Fights.Players;
using Talvik.Entities;
using Talvik.Fight;
using Talvik.StatusEffects;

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

    /// <summary>Auto-play does not wait for Sir Rattle's sword. Where it lands on two heroes it takes two thirds of what they have left.</summary>
    [Theory]
    [InlineData("dust-bunny", 15, 0.6f)]
    [InlineData("creaky-chair", 14, 0.6f)]
    [InlineData("sir-rattle", 26, 0.5f)]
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

    [Fact]
    public void A_foe_who_fights_the_tank_skis_into_the_healer()
    {
        using var game = new FightGame(Play.Content);
        var fight = new Fight(game, new Lineup(["bruna", "odell"], ["ski-goblin"], [], Power: 100), seed: 1);
        var healer = fight.Heroes[1].Stats;
        game.Until(() => healer.HealthShare < 1, seconds: 15);
        Assert.Equal(fight.Heroes[0].Stats, fight.Foes[0].Object.Get<TargetTracker>()!.Target);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_boss_whose_greatest_blow_is_stopped_stays_off_guard(bool stopped)
    {
        using var game = new FightGame(Play.Content);
        var fight = new Fight(game, new Lineup(["bruna"], ["landlord"], [], Power: 100), seed: 1);
        var (boss, offGuard) = (fight.Foes[0], game.Asset<StatusEffect>("statuses/off-guard"));
        game.For(1);
        boss.SetHealth(boss.GetMaxHealth() * 0.45f);
        game.Until(() => boss.StatusEffects!.HasStatusEffect(offGuard), seconds: 15);

        if (stopped) boss.StatusEffects!.AddStatusEffect(new StatusEffectConfig(game.Asset<StatusEffect>("statuses/dizzy"), 1, false, duration: 1), null);
        game.For(stopped ? 3 : 8);
        Assert.Equal(stopped, boss.StatusEffects!.HasStatusEffect(offGuard));
    }
}
