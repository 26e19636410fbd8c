/*
 * Checks when an ability becomes ready again and what fills its charge: blows, healing, harm
 * taken, time, items in the inventory or collected energy. Every test opens its own Skirmish, sets
 * a ChargeModule on an ability before handing it to a hero, casts or charges, and lets simulated
 * seconds pass before it reads Progress, Phase or State. Private settings are written by name
 * through With, so those strings must match the modules' members. Abilities are addressed by their
 * place in the hero's list, and 0 is the place used when none is given.
 */
using Engine.Content;
using Talvik.Abilities;
using Talvik.Fight;
using Talvik.Inventory;
using Talvik.Stats;

namespace Game.Tests.Abilities;

public class ChargeTests
{
    /// <summary>
    /// The refused cast before the loop shows that a supercharge starts out unready. Since one
    /// press fills at most a fifth, as the next test pins down, the five casts are just enough: 5 x
    /// 0.2 = 1. A smaller gain per hit or a lost cast would leave it short of Idle.
    /// </summary>
    [Fact]
    public void A_supercharge_fills_with_blows_and_is_spent_by_its_cast()
    {
        using var fight = new Skirmish();
        var foe = fight.Foe(new(0, 0, 1));
        var super = Make.Ability(type: AbilityType.SuperchargeAbility);
        super.ChargeModule = new AbilitySuperchargeModule().With("targetValueStatMultiplier", 3f);
        var hero = fight.Hero(default, Make.Ability(recast: 0.1f, onCast: new AbilityDamageModule()), super);
        Assert.False(hero.Casts(foe, 1));
        for (int i = 0; i < 5; i++)
        {
            hero.Casts(foe);
            // The wait must outlast the recast time of 0.1, or the next cast of the loop would be
            // refused and the charge would fall short.
            fight.For(0.3f);
        }
        Assert.Equal((1, AbilityPhase.Idle), (hero.Ability(1).ChargeModule.Progress, hero.Ability(1).Phase));
        Assert.True(hero.Casts(foe, 1));
        fight.For(1);
        Assert.Equal((0, AbilityPhase.Cooldown), (hero.Ability(1).ChargeModule.Progress, hero.Ability(1).Phase));
    }

    /// <summary>A great trick that filled the next one answered everything.</summary>
    [Theory]
    [InlineData(0, 0.2f)]
    [InlineData(1, 0)]
    public void One_press_fills_a_fifth_of_a_supercharge_at_most_however_many_it_hits_and_its_own_nothing(int card, float filled)
    {
        using var fight = new Skirmish();
        BaseStats[] foes = [fight.Foe(new(0, 0, 1)), fight.Foe(new(1, 0, 1)), fight.Foe(new(-1, 0, 1))];
        Ability Storm(AbilityType type) => Make.Ability(type: type, onCast: new AbilityDamageModule().With("damageMultiplier", 5f));
        var super = Storm(AbilityType.SuperchargeAbility);
        super.ChargeModule = new AbilitySuperchargeModule().With("targetValueStatMultiplier", 10f);
        var hero = fight.Hero(default, Storm(AbilityType.MagicalAbility), super);
        // The supercharge has to be full before it can be cast at all, which the case of card 1
        // needs. For card 0 it is emptied again, so that the progress read at the end comes from
        // the storm alone.
        hero.Ability(1).ChargeModule.FullyCharge();
        fight.Frame();
        if (card == 0) hero.Ability(1).ChargeModule.StartCharging();
        hero.Ability(card).TryToStartChanneling(foes[0]);
        fight.For(0.3f);
        // The module is activated by hand once for each foe, so several hits belong to the one
        // press above. With card 0 they must still add up to 0.2 and not to a multiple of it; with
        // card 1 the charge was spent by the cast and its own hits must leave it at 0.
        foreach (var foe in foes) hero.Ability(card).OnCastModules[0].Activate([foe]);
        fight.For(0.3f);
        Assert.Equal(filled, hero.Ability(1).ChargeModule.Progress, tolerance: 0.001f);
    }

    /// <summary>A healer's plain hits on worn foes made a great trick ready again within seconds.</summary>
    [Fact]
    public void A_foe_that_wears_out_fills_no_supercharge_sooner()
    {
        using var fight = new Skirmish();
        var foe = fight.Foe(new(0, 0, 1));
        var super = Make.Ability(type: AbilityType.SuperchargeAbility);
        super.ChargeModule = new AbilitySuperchargeModule().With("targetValueStatMultiplier", 10f);
        var hero = fight.Hero(default, Make.Ability(recast: 0.1f, type: AbilityType.BasicAttack, onCast: new AbilityDamageModule()), super);
        // Returns the difference and not the progress itself, because charge from an earlier hit
        // is still there when the second one is measured.
        float FilledByHit()
        {
            float before = hero.Ability(1).ChargeModule.Progress;
            hero.Casts(foe);
            fight.For(0.3f);
            return hero.Ability(1).ChargeModule.Progress - before;
        }

        // The declarations run from left to right, so health is read after the first hit. The last
        // assertion therefore measures the second hit alone, which must take more than 0.4 of the
        // foe's full health although it fills no more than the first did.
        float usual = FilledByHit(), health = foe.Health;
        foe.Wear = 0.5f;
        Assert.Equal(usual, FilledByHit(), tolerance: 0.001f);
        Assert.True(foe.Health < health - 0.4f * foe.GetMaxHealth());
    }

    /// <summary>
    /// The order of the two measurements matters: the supercharge can only be cast while full, so
    /// it goes first and must end at 0 although it healed. The plain heal then starts from that 0,
    /// and the range proves that it fills something without filling everything.
    /// </summary>
    [Fact]
    public void A_supercharge_that_heals_is_filled_by_other_healing_only()
    {
        using var fight = new Skirmish();
        Ability Healing(AbilityType type) =>
            Make.Ability(recast: 0.1f, type: type, onCast: new AbilityHealModule()).Target("targetType", AbilityTargetType.Ally);
        var super = Healing(AbilityType.SuperchargeAbility);
        super.ChargeModule = new AbilitySuperchargeModule().With("triggerType", SuperchargeTriggerType.HealingDone)
            .With("targetValueStatMultiplier", 10f);
        var friend = fight.Hero(new(0, 0, 1));
        var hero = fight.Hero(default, Healing(AbilityType.MagicalAbility), super);
        // The friend is set back to 100 before each cast so that there is something to heal. This
        // is also why the closing check for more than 100 speaks for the last cast only.
        float ChargeAfter(int index)
        {
            friend.SetHealth(100);
            hero.Ability(index).TryToStartChanneling(friend);
            fight.For(0.3f);
            return hero.Ability(1).ChargeModule.Progress;
        }

        hero.Ability(1).ChargeModule.FullyCharge();
        fight.Frame();
        Assert.Equal(0, ChargeAfter(1));
        Assert.InRange(ChargeAfter(0), 0.01f, 0.99f);
        Assert.True(friend.Health > 100);
    }

    /// <summary>
    /// The first card has a recast time of 60, so after one second it can only be Idle through the
    /// recharge module. That module is activated directly on the hero, without casting the third
    /// ability, and must leave the supercharge at 0.
    /// </summary>
    [Fact]
    public void Rest_brings_cards_back_but_no_supercharge()
    {
        using var fight = new Skirmish();
        var foe = fight.Foe(new(0, 0, 1));
        var super = Make.Ability(type: AbilityType.SuperchargeAbility);
        super.ChargeModule = new AbilitySuperchargeModule();
        var hero = fight.Hero(default, Make.Ability(recast: 60, type: AbilityType.MagicalAbility), super,
            Make.Ability(onCast: new AbilityRechargeModule()));
        hero.Casts(foe);
        fight.For(1);
        Assert.Equal(AbilityPhase.Cooldown, hero.Ability().Phase);
        hero.Ability(2).OnCastModules[0].Activate([hero]);
        Assert.Equal((AbilityPhase.Idle, 0), (hero.Ability().Phase, hero.Ability(1).ChargeModule.Progress));
    }

    /// <summary>
    /// The hero deals one blow and takes one of 80, and either counts for no more than the clamp of
    /// 50. One direction leaves 200 - 50 = 150, and both flags together leave 200 - 100 = 100.
    /// </summary>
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
        // A change upwards is no harm, so these 30 points must neither add to the charge nor take
        // from it.
        hero.ModifyHealth(new HealthChangedSource(foe, 30));
        fight.For(0.1f);
        Assert.Equal(200 - points, hero.Ability(1).ChargeModule.RemainingCharge);
    }

    /// <summary>
    /// With a recast time of 4, half a charge means 2 seconds to go. The wait of 2.05 steps just
    /// past that point, so a start from empty would still be in Cooldown at the second check.
    /// </summary>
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

    /// <summary>
    /// A full charge is worth chargeAmount throws, here 2, so the third must be refused and no dust
    /// may remain.
    /// </summary>
    [Fact]
    public void An_ability_that_uses_an_item_is_ready_while_one_is_left()
    {
        using var fight = new Skirmish();
        var (inventory, dust) = (fight.Get<InventoryService>(), fight.Get<ContentLibrary>().Get<InventoryItemDefinition>("items/dust"));
        var bomb = Make.Ability();
        bomb.ChargeModule = new AbilityChargeAmountModule().With("chargeItemDefinition", dust).With("chargeAmount", 2);
        var (hero, foe) = (fight.Hero(default, bomb), fight.Foe(new(0, 0, 1)));
        hero.Ability().ChargeModule.FullyCharge();
        bool Throws()
        {
            fight.For(0.1f);
            return hero.Casts(foe);
        }

        // The elements are evaluated from left to right, so the list shows the throws in the order
        // they happened.
        Assert.Equal([true, true, false], [Throws(), Throws(), Throws()]);
        Assert.Equal(0, inventory.GetItemQuantity(dust));
    }

    /// <summary>
    /// 40 collected shows as 0.4, so 100 is a full charge. The second collection brings the sum to
    /// 250, yet the cast must leave 0 and not the 150 beyond what was needed.
    /// </summary>
    [Fact]
    public void Collected_energy_readies_an_ability_and_is_all_spent_by_its_cast()
    {
        using var fight = new Skirmish();
        var beam = Make.Ability();
        beam.ChargeModule = new AbilityEnergyChargeUpModule();
        var (hero, foe) = (fight.Hero(default, beam), fight.Foe(new(0, 0, 1)));
        var energy = fight.Get<InventoryItemDefinition>("abilityCharge");
        void Collect(int amount) => fight.Get<InventoryService>().AddItem(new InventoryItemQuantity(energy, amount), updateSave: false);

        Collect(40);
        Assert.Equal(new AbilityState(AbilityPhase.Cooldown, 40, 0.4f), hero.Ability().State);
        Collect(210);
        Assert.True(hero.Casts(foe));
        fight.For(0.1f);
        Assert.Equal((AbilityPhase.Cooldown, 0), (hero.Ability().Phase, hero.Ability().Progress));
    }
}
