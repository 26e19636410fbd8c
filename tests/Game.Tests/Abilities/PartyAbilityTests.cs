/*
 * Plays through the rules that heroes of one party share: key presses, mana, potions and cooldown
 * speed. Each test builds its own fight, lets a number of seconds pass and then asks whether an
 * ability may start. Potions go through the ability set of the party, the other abilities through
 * that of a hero. The potion tests first store the config, then set the potions and fill their
 * charges, and only then create the party.
 */
using Talvik.Abilities;
using Talvik.Config;
using Talvik.Controllers;
using Talvik.Inventory;
using Talvik.Potions;
using Talvik.Stats;

namespace Game.Tests.Abilities;

public class PartyAbilityTests
{
    [Fact]
    public void A_press_that_finds_no_target_lets_the_basic_attack_go_on()
    {
        using var fight = new Skirmish();
        var foe = fight.Foe(new(0, 0, 5));
        // The second ability reaches 1 metre and the foe stands at 5, so the press finds nobody,
        // while the basic attack is still within its cast time of 1 second.
        var hero = fight.Party(mana: 0,
            [[Make.Ability(castTime: 1, type: AbilityType.BasicAttack), Make.Ability(range: 1)]]).Members[0].Stats;
        var controller = fight.Add<PlayerController>();
        fight.Frame();
        Assert.True(hero.Casts(foe));
        controller.TriggerAbility(slot: 0);
        Assert.True(hero.Set().IsCastingAutoAttack());
    }

    [Fact]
    public void The_key_of_a_hidden_hero_does_nothing()
    {
        using var fight = new Skirmish();
        fight.Foe(new(0, 0, 1));
        var hero = fight.Party(mana: 0, [[Make.Ability(type: AbilityType.BasicAttack), Make.Ability(castTime: 1)]]).Members[0];
        var controller = fight.Add<PlayerController>();
        fight.Frame();
        hero.ToggleActive(false);
        controller.TriggerAbility(slot: 0);
        Assert.False(hero.AbilitySet.AbilityInProgress());
        // The same press now works, which shows that slot and target were fine before and that
        // hiding the hero made the difference.
        hero.ToggleActive(true);
        controller.TriggerAbility(slot: 0);
        Assert.True(hero.AbilitySet.AbilityInProgress());
    }

    [Fact]
    public void An_idle_potion_waits_for_another_ones_rest_and_is_not_drunk_without_stock()
    {
        using var fight = new Skirmish();
        fight.Get<IConfigService>().UpsertConfig(new PotionsConfig { PotionsCooldown = 2, PotionSlots = [new() { MaxAmount = 2 }] });
        var potion = Potion(fight, "tea");
        fight.Get<PotionsService>().SetPotions([potion], triggerSave: false);
        fight.Get<PotionsService>().ResetPotionCharges();
        var set = fight.Party(mana: 0, [[]]).PartyAbilitySet;
        fight.Frame();

        set.TriggerPotionCooldown();
        fight.For(1);
        Assert.Equal((false, AbilityPhase.Cooldown), (set.TryAbility(set.PotionAbilities[0], null), set.PotionAbilities[0].Phase));
        // 2.5 seconds have passed since the cooldown of 2 began, so the potion is ready without
        // having been drunk.
        fight.For(1.5f);
        Assert.Equal(AbilityAvailabilityState.Ready, set.CanCast(set.PotionAbilities[0]));
        // This takes away all five that the helper added. The charges were not touched, so the
        // refusal comes from the stock.
        fight.Get<InventoryService>().RemoveItem(new InventoryItemQuantity(potion, 5), updateSave: false);
        Assert.False(set.TryAbility(set.PotionAbilities[0], null));
    }

    [Fact]
    public void An_ability_that_is_added_later_follows_its_owners_speed_from_the_next_change_on()
    {
        using var fight = new Skirmish();
        var (hero, foe) = (fight.Hero(), fight.Foe(new(0, 0, 2)));
        fight.Frame();
        // The speed changes before the ability exists, and the new ability does not pick it up. At
        // four times the speed its 4 seconds would be over after 1, yet it still refuses at 1.2.
        hero.AddStatModifier(Stat.AbilityCooldownSpeed, 4, isMultiplier: true, modifyBase: true);
        hero.Set().SetActionList([Make.Ability(recast: 4)]);
        Assert.True(hero.Casts(foe));
        fight.For(1.2f);
        Assert.False(hero.Casts(foe));
        // About 2.8 seconds of rest remain. Both factors together make 5 and need 0.56 seconds,
        // which fits into the 0.7 below; 1.25 alone would need 2.24.
        hero.AddStatModifier(Stat.AbilityCooldownSpeed, 1.25f, isMultiplier: true, modifyBase: true);
        fight.For(0.7f);
        Assert.True(hero.Casts(foe));
    }

    [Fact]
    public void Heroes_can_spend_only_what_those_who_are_casting_leave_them_and_still_hit_for_free()
    {
        using var fight = new Skirmish();
        var foe = fight.Foe(new(0, 0, 2));
        // A function and not a shared array, so that each hero gets abilities of its own.
        Ability[] Abilities() => [Make.Ability(type: AbilityType.BasicAttack, onCast: new AbilityDamageModule()),
            Make.Ability(castTime: 0.5f, recast: 0.1f).Base("manaCost", 30f)];
        var party = fight.Party(mana: 40, Abilities(), Abilities());
        var (first, second) = (party.Members[0].Stats, party.Members[1].Stats);

        Assert.True(first.Casts(foe, 1));
        // The first hero's running cast claims 30 of the 40 mana. The 10 that are left do not pay
        // for a second one.
        Assert.Equal(AbilityAvailabilityState.NotEnoughMana, second.Set().CanCast(second.Ability(1)));
        fight.For(0.8f);
        Assert.Equal(10, party.Mana);
        // Index 0 is the basic attack, which has no mana cost here. The costly ability has no cast
        // module, so the 100 damage below can only come from this blow.
        Assert.True(second.Casts(foe));
        fight.For(0.1f);
        Assert.Equal(900, foe.Health);
    }

    [Fact]
    public void One_potion_makes_all_of_them_wait_and_the_dead_drink_nothing()
    {
        using var fight = new Skirmish();
        fight.Get<IConfigService>()
            .UpsertConfig(new PotionsConfig { PotionsCooldown = 2, PotionSlots = [new PotionSlot { MaxAmount = 2 }] });
        var potion = Potion(fight, "tea");
        fight.Get<PotionsService>().SetPotions([potion], triggerSave: false);
        fight.Get<PotionsService>().ResetPotionCharges();
        var party = fight.Party(mana: 0, [[], []]);
        var set = party.PartyAbilitySet;
        bool Drink() => set.TryAbility(set.PotionAbilities[0], null);
        foreach (var member in party.Members) member.Stats.SetHealth(100);

        fight.Frame();
        Assert.True(Drink());
        fight.For(1.5f);
        Assert.All(party.Members, member => Assert.Equal(300, member.Stats.Health));
        Assert.False(Drink());
        // 2.1 seconds after the first drink its cooldown of 2 is over. One living member is enough
        // for the second.
        fight.For(0.6f);
        party.Members[0].Stats.SetHealth(0);
        Assert.True(Drink());
        fight.For(2.5f);
        Assert.False(Drink()); // the slot is empty
        party.Members[1].Stats.SetHealth(0);
        // The slot is still empty, but with both members dead the answer is that the ability is
        // disabled, so this reason goes before the missing charges.
        Assert.Equal(AbilityAvailabilityState.AbilityDisabled, set.CanCast(set.PotionAbilities[0]));
    }

    /// <summary>A healing potion, of which the player owns five.</summary>
    private static PotionItemDefinition Potion(Skirmish fight, string id)
    {
        // Potion and ability refer to each other: the potion holds the ability, and the charge
        // module of the ability needs the potion. That is why the charge module comes last.
        var drink = Make.Ability(onCast: new AbilityHealModule());
        drink.TargetModule = new AbilityTargetGlobalModule().With("targetType", AbilityTargetType.Ally).With("maxRange", 50f);
        var potion = new PotionItemDefinition { Id = id, Ability = drink };
        drink.ChargeModule = new PotionChargeModule().With("potionItemDefinition", potion);
        fight.Get<InventoryService>().AddItem(new InventoryItemQuantity(potion, 5), updateSave: false);
        return potion;
    }
}
