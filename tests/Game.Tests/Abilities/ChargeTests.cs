using Talvik.Abilities;
using Talvik.Fight;

namespace Game.Tests.Abilities;

public class ChargeTests
{
    [Fact]
    public void A_supercharge_fills_with_blows_and_is_spent_by_its_cast()
    {
        using var fight = new Skirmish();
        var foe = fight.Foe(new(0, 0, 1));
        var super = Make.Ability(type: AbilityType.SuperchargeAbility);
        super.ChargeModule = new AbilitySuperchargeModule().With("targetValueStatMultiplier", 3f);
        var hero = fight.Hero(default, Make.Ability(recast: 0.1f, onCast: new AbilityDamageModule()), super);
        Assert.False(hero.Casts(foe, 1));
        for (int i = 0; i < 3; i++)
        {
            hero.Casts(foe);
            fight.For(0.3f);
        }
        Assert.Equal((1, AbilityPhase.Idle), (hero.Ability(1).ChargeModule.Progress, hero.Ability(1).State.Phase));
        Assert.True(hero.Casts(foe, 1));
        fight.For(1);
        Assert.Equal((0, AbilityPhase.Cooldown), (hero.Ability(1).ChargeModule.Progress, hero.Ability(1).State.Phase));
    }

    [Fact]
    public void A_supercharge_that_heals_is_filled_by_its_own_healing_too()
    {
        using var fight = new Skirmish();
        Ability Healing(AbilityType type) => Make.Ability(recast: 0.1f, type: type, onCast: new AbilityHealModule()).Target("targetType", AbilityTargetType.Ally);
        var super = Healing(AbilityType.SuperchargeAbility);
        super.ChargeModule = new AbilitySuperchargeModule().With("triggerType", SuperchargeTriggerType.HealingDone).With("targetValueStatMultiplier", 10f);
        var friend = fight.Hero(new(0, 0, 1));
        var hero = fight.Hero(default, Healing(AbilityType.MagicalAbility), super);
        float ChargeAfter(int index)
        {
            friend.SetHealth(100);
            hero.Ability(index).TryToStartChanneling(friend);
            fight.For(0.3f);
            return hero.Ability(1).ChargeModule.Progress;
        }

        hero.Ability(1).ChargeModule.FullyCharge();
        fight.Frame();
        float own = ChargeAfter(1);
        Assert.InRange(own, 0.01f, 0.99f);
        Assert.True(ChargeAfter(0) > own);
        Assert.True(friend.Health > 100);
    }

    [Theory]
    [InlineData(AbilityChargeDamageModule.DamageType.IncomingDamage, 50)]
    [InlineData(AbilityChargeDamageModule.DamageType.OutgoingDamage, 50)]
    [InlineData(AbilityChargeDamageModule.DamageType.IncomingDamage | AbilityChargeDamageModule.DamageType.OutgoingDamage, 100)]
    public void Harm_charges_up_to_a_limit_a_blow(AbilityChargeDamageModule.DamageType type, float points)
    {
        using var fight = new Skirmish();
        var foe = fight.Foe(new(0, 0, 1));
        var summon = Make.Ability();
        summon.ChargeModule = new AbilityChargeDamageModule().With("damageNeeded", 200f).With("damageClamp", 50f).With("damageType", type);
        var hero = fight.Hero(default, Make.Ability(onCast: new AbilityDamageModule()), summon);
        hero.Casts(foe);
        hero.ModifyHealth(new HealthChangedSource(foe, -80));
        hero.ModifyHealth(new HealthChangedSource(foe, 30));
        fight.For(0.1f);
        Assert.Equal(200 - points, hero.Ability(1).ChargeModule.RemainingCharge);
    }

    [Fact]
    public void Something_new_is_half_charged_unless_told_otherwise()
    {
        using var fight = new Skirmish();
        var ability = Make.Ability();
        ability.ChargeModule = new AbilityChargeDurationModule().With("recastTime", 4f);
        var hero = fight.Hero(default, ability);
        Assert.Equal(new AbilityState(AbilityPhase.Cooldown, 2, 0.5f), hero.Ability().State);
        fight.For(2.05f);
        Assert.Equal(AbilityState.IDLE, hero.Ability().State);
    }
}
