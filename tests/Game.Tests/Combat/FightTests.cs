/*
 * Plays fights with the game's own character and foe assets and checks what comes out of them. Two
 * tests run whole fights and judge the outcome; the others stage one small situation, set health
 * or trigger a card by hand, and let the arena's time run until the foes have reacted. Line-up
 * order matters throughout, because heroes and foes are picked by their index.
 */
using Fights;
using Fights.Anything;
using Fights.Players;
using Talvik.Abilities;
using Talvik.Encounters;
using Talvik.Entities;
using Talvik.Fight;
using Talvik.Roster;
using Talvik.Stats;

namespace Game.Tests.Combat;

/// <summary>Whole fights of the real heroes and foes. Thousands more: tools/Fights.</summary>
public sealed class FightTests : ArenaTests
{
    [Fact]
    public void Whoever_fights_whom_nothing_impossible_happens()
    {
        var fight = new AnyFight(Arena);
        // All forty outcomes are gathered before the assertion, so a failing run names each bad
        // fight and not just the first.
        var wrong = Enumerable.Range(0, 40).Select(fight.Play).Where(static outcome => outcome.Problem != null).ToList();
        Assert.True(wrong.Count == 0, string.Join('\n', wrong));
    }

    /// <summary>
    /// Auto-play does not wait for Sir Rattle's sword, and that costs it one hero at most.
    /// </summary>
    [Theory]
    [InlineData("dust-bunny", 14, 0.5f, 0)]
    [InlineData("creaky-chair", 22, 0.4f, 0)]
    [InlineData("sir-rattle", 29, 0.25f, 1)]
    public void The_first_heroes_win_in_about_the_time_that_was_planned(string foe, float planned, float health, int mostFallen)
    {
        List<float> seconds = [];
        for (int seed = 0; seed < 5; seed++)
        {
            var fight = new Fight(Arena, new Lineup(["bruna", "pim", "odell"], [foe], ["candlewick"], Power: 200), seed);
            fight.Play(new AutoPlay(Arena), longest: 120);
            Assert.True(fight.IsWon);
            seconds.Add(fight.Seconds);
            Assert.InRange(fight.Health, health, 1);
            Assert.InRange(fight.Heroes.Count(static hero => hero.Stats.IsDead), 0, mostFallen);
        }
        // The third shortest of five fights is the median, so one odd seed cannot spoil the
        // result. With 14 seconds planned it has to lie between 9.1 and 18.2.
        Assert.InRange(seconds.Order().ElementAt(2), planned * 0.65f, planned * 1.3f);
    }

    /// <summary>Such a turn needs nobody, yet a foe looks whether its target is in reach before it casts anything.</summary>
    [Fact]
    public void Every_foe_who_has_lost_half_of_its_health_does_all_that_it_does_for_itself()
    {
        var bruna = Arena.Asset<CharacterConfig>("characters/bruna");
        List<string> missing = [];
        int turns = 0;
        foreach (var config in Arena.Assets.All<EnemyConfig>())
        {
            var fight = Fight.First(Arena, [bruna], new EncounterEvent { FrontRowObjects = [config] }, seed: 1);
            var (hero, foe) = (fight.Heroes[0].Stats, fight.Foes[0]);
            hero.IgnoreDamage = foe.IgnoreDamage = true;
            Arena.For(1);
            // The double negation keeps abilities that are not passive, and of the passive ones
            // just those with a stats trigger. A passive without any trigger module drops out too.
            var own = foe.Set().Abilities.FindAll(static ability => ability.TargetType == AbilityTargetType.Self
                && ability is not PassiveAbility { PassiveTriggerModule: not AbilityPassiveStatsTriggerModule });
            turns += own.Count;
            // Health sinks from 75 percent in steps of 0.2 points, with a tenth of a second after
            // each, so no threshold is jumped over by much. That makes about 325 steps at most, or
            // 32.5 seconds for each foe.
            for (float left = 0.75f; left > 0.1f && own.Exists(IsMissing); left -= 0.002f)
            {
                foe.SetHealth(foe.GetMaxHealth() * left);
                Arena.For(0.1f);
            }
            missing.AddRange(own.Where(IsMissing).Select(ability => $"{config.Id}: {ability.Name}"));
        }
        Assert.True(missing.Count == 0, string.Join('\n', missing));
        // Without this the test would also pass if the filter above matched nothing at all.
        Assert.True(turns > 0);

        static bool IsMissing(Ability ability) => double.IsNegativeInfinity(ability.BegunAt);
    }

    /// <summary>Nobody wants to mop up, or to see foes who give up by themselves.</summary>
    [Fact]
    public void With_their_last_loud_friend_gone_quiet_foes_keep_their_health_but_fall_to_a_card_much_sooner()
    {
        var fight = Meet(["odell"], "scarab-roller", "dust-bunny", "dust-bunny");
        Arena.For(1);
        Assert.False(Falls(fight.Foes[1]));
        fight.Foes[0].SetHealth(0);
        Arena.For(2);
        Assert.Equal(fight.Foes[2].GetMaxHealth(), fight.Foes[2].Health);
        Assert.True(Falls(fight.Foes[2]));

        // Brings a foe to 45 percent and strikes for 10, which by itself leaves 35, so a fall must
        // come from the lost friend. The second call needs the other bunny, as the first is
        // already hurt.
        bool Falls(BaseStats foe)
        {
            foe.SetHealth(0.45f * foe.GetMaxHealth());
            var strike = new HealthChangedSource(fight.Heroes[0].Stats, -0.1f * foe.GetMaxHealth())
            {
                AbilityType = AbilityType.MagicalAbility,
                IgnoreDefence = true,
            };
            foe.ModifyHealth(strike);
            return foe.IsDead;
        }
    }

    [Fact]
    public void A_foe_who_fights_the_tank_skis_into_the_healer()
    {
        var fight = Begin(["bruna", "odell"], ["ski-goblin"]);
        var healer = fight.Heroes[1].Stats;
        Arena.Until(() => healer.HealthShare < 1, seconds: 15);
        // The healer must be hurt without having become the target, or the foe would simply have
        // turned to him.
        Assert.Equal(fight.Heroes[0].Stats, fight.Foes[0].Target());
    }

    [Fact]
    public void A_tank_draws_off_the_foe_that_wears_down_his_friend()
    {
        var fight = Begin(["bruna", "odell"], ["creaky-chair", "skullball"]);
        var (tank, friend, ball) = (fight.Heroes[0].Stats, fight.Heroes[1].Stats, fight.Foes[1]);
        // The friend alone can still be hurt, so both foes and the tank last through the two
        // waits.
        tank.IgnoreDamage = ball.IgnoreDamage = fight.Foes[0].IgnoreDamage = true;
        Arena.Until(() => friend.HealthShare < 1, seconds: 15);
        Assert.Equal(friend, ball.Target());
        // No assertion follows: the test relies on the wait itself to fail if the foe does not
        // turn in time.
        Arena.Until(() => ball.Target() == tank, seconds: 8);
    }

    [Fact]
    public void Foes_turn_to_a_tank_whose_card_strikes_them()
    {
        var fight = Meet(["rook", "odell"], "skullball", "skullball");
        var (rook, odell) = (fight.Heroes[0], fight.Heroes[1]);
        Arena.For(3);
        // Both foes have to aim at the other hero first, or their turn to the tank would prove
        // nothing.
        Assert.All(fight.Foes, foe => Assert.Equal(odell.Stats, foe.Target()));
        Assert.True(rook.TriggerAbility(rook.AbilitySet.Card!));
        Arena.For(2); // for a moment they are dizzy
        Assert.All(fight.Foes, foe => Assert.Equal(rook.Stats, foe.Target()));
    }
}
