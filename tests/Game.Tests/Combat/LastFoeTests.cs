using Fights;
using R3;
using Talvik.Abilities;
using Talvik.Fight;
using Talvik.Stats;
using Talvik.StatusEffects;

namespace Game.Tests.Combat;

/// <summary>How ordinary fights end: by a blow that players see.</summary>
public sealed class LastFoeTests : ArenaTests
{
    /// <summary>A long fight wears foes down by itself. Players would see the last of them walk off with half its health.</summary>
    [Fact]
    public void What_wears_foes_down_fells_nobody_and_a_card_takes_all_at_once()
    {
        var (fight, last) = LeaveOne(health: 0.42f);
        Wear(last);
        Assert.InRange(last.HealthShare, 0.35f, 0.4f);

        List<HealthChangedEvent> blows = [];
        using var watch = Combat.ObserveLastBlow.Subscribe(blows.Add);
        last.ModifyHealth(new HealthChangedSource(fight.Heroes[0].Stats, -1) { AbilityType = AbilityType.MagicalAbility, IgnoreEvasion = true });
        Assert.True(last.IsDead);
        Assert.InRange(-Assert.Single(blows).UncappedDelta / last.GetMaxHealth(), 0.35f, 0.4f); // its number is as great as what the bar loses

        static void Wear(BaseStats foe) => foe.ModifyHealth(
            new HealthChangedSource(entity: null, -0.05f * foe.GetMaxHealth()) { IgnoreEvasion = true, IgnoreDefence = true });
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Plain_blows_leave_the_last_foe_to_a_card_that_is_on_its_way(bool isOnItsWay)
    {
        var (fight, last) = LeaveOne(health: 0.3f);
        if (isOnItsWay) fight.Heroes[0].Own().StartChannelling(last);
        Arena.For(0.1f);
        last.ModifyHealth(new HealthChangedSource(fight.Heroes[1].Stats, -last.GetMaxHealth())
        {
            AbilityType = AbilityType.BasicAttack,
            IgnoreEvasion = true,
        });
        Assert.Equal(!isOnItsWay, last.IsDead);
    }

    /// <summary>A nearly beaten chair and a bunny kept players for twelve seconds, and nobody asked them for anything.</summary>
    [Fact]
    public void Plain_blows_soon_fell_whoever_has_nothing_to_ask_once_the_others_are_nearly_beaten()
    {
        var fight = Meet(["pim", "bruna", "odell"], "creaky-chair", "dust-bunny");
        var (chair, bunny) = (fight.Foes[0], fight.Foes[1]);
        Arena.For(0.1f);
        float before = Strike();
        chair.SetHealth(0.2f * chair.GetMaxHealth());
        Arena.For(0.05f);
        Assert.InRange(Strike(), 3 * before, 1);

        float Strike()
        {
            float health = bunny.HealthShare;
            bunny.ModifyHealth(new HealthChangedSource(fight.Heroes[0].Stats, -0.03f * bunny.GetMaxHealth())
            {
                AbilityType = AbilityType.BasicAttack,
                IgnoreEvasion = true,
            });
            return health - bunny.HealthShare;
        }
    }

    /// <summary>A boss that sways looks worth a card.</summary>
    [Theory]
    [InlineData("sandmaster", false)]
    [InlineData("creaky-chair", true)]
    public void Between_its_great_blows_a_boss_hardly_gets_dizzy(string name, bool isDizzy)
    {
        var foe = Meet(["dom", "odell"], name).Foes[0];
        var dizzy = new StatusEffectConfig(Arena.Assets.Get<StatusEffect>("statuses/dizzy"), 1, isMultiplier: false, duration: 3);
        Assert.NotNull(foe.StatusEffects!.AddStatusEffect(dizzy, source: this));
        Arena.For(1);
        Assert.Equal(isDizzy, foe.IsIncapacitated);
    }

    private (Fight Fight, BaseStats Last) LeaveOne(float health)
    {
        var fight = Meet(["pim", "bruna", "odell"], "creaky-chair", "dust-bunny");
        var (friend, last) = (fight.Foes[0], fight.Foes[1]);
        friend.SetHealth(0);
        last.SetHealth(health * last.GetMaxHealth());
        Arena.For(0.05f);
        return (fight, last);
    }
}
