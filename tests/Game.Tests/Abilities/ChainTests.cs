/*
 * Checks effects that spread from one fighter to others: chain damage, and combos that a hit or a
 * card sets off on a status that is there already. Each test sets up a Skirmish with foes at
 * chosen distances, registers those that have to be known to the fight, and compares the health
 * that is left. Statuses and elements come from the real content, so the expected losses depend on
 * its numbers.
 */
using Engine.Content;
using Engine.Objects;
using Talvik.Abilities;
using Talvik.Fight;
using Talvik.Roster;
using Talvik.Stats;
using Talvik.StatusEffects;

namespace Game.Tests.Abilities;

public class ChainTests
{
    [Theory]
    [InlineData(false, TargetTrackingStyle.LookAt, 1)]
    [InlineData(true, TargetTrackingStyle.LookAt, 1)]
    [InlineData(true, TargetTrackingStyle.Bezier, 3)]
    public void Chain_damage_reaches_every_ally_of_its_target_and_nobody_else(bool byChain, TargetTrackingStyle flight, float underWay)
    {
        using var fight = new Skirmish();
        // The target takes twice the usual 100, each other foe 100. Without a chain effect the
        // second blow comes after the delay of 0.2 s; with one it has to fly there first.
        var chain = new AbilityChainDamageModule
        {
            TargetResult = new() { DamageMultiplier = 2 },
            AncillaryResult = new() { DamageMultiplier = 1, Delay = 0.2f },
            ChainEffect = byChain ? new SceneObject("chain").Add<StatusEffectComboChain>() : null,
            ChainEffectConfig = new() { ProjectileSpeed = 10, TrackingStyle = flight, ProjectileHeight = 3 },
        };
        var party = fight.Party(100, [Make.Ability(recast: 9, onCast: chain)], []);
        // The foes are 20 apart, which at a speed of 10 takes 2 s in a straight line. After 1 s
        // the chain is still on its way, and after 2.5 s it has struck. The curve of the Bezier
        // flight is longer, so even 3 s are too few, but 4.5 are enough.
        var (first, far) = (fight.Foe(new(0, 0, 2)), fight.Foe(new(0, 0, 22)));
        fight.Combat.RegisterEncounter(first);
        fight.Combat.RegisterEncounter(far);

        party.Members[0].Stats.Casts(first);
        fight.For(underWay);
        Assert.Equal((800, byChain ? 1000 : 900), (first.Health, far.Health));
        fight.For(1.5f);
        Assert.Equal(900, far.Health);
        // The heroes stand in the same fight and must not be struck by the chain.
        Assert.All(party.Members, static hero => Assert.Equal(1000, hero.Stats.Health));
    }

    /// <summary>Else each firework of a row would set off what the one before it has left, and fell a great boss in a second.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_card_sets_off_only_what_others_have_left(bool isOwn)
    {
        using var fight = new Skirmish();
        var assets = fight.Get<ContentLibrary>();
        var dizzy = new StatusEffectConfig(assets.Get<StatusEffect>("statuses/dizzy"), 1, isMultiplier: false, duration: 0.3f);
        var paint = new StatusEffectConfig(assets.Get<StatusEffect>("statuses/painted"), 1, isMultiplier: false, duration: 9);
        var card = Make.Ability(recast: 1, onCast: new AbilityStatusOnFoesModule().With("config", dizzy)).Base("canTriggerCombo", true);
        // The module is what a status remembers as its source. Paint from the same module counts
        // as the card's own, null as somebody else's.
        var module = fight.Hero(default, card).Ability().OnCastModules[0];
        var foe = fight.Foe(new(0, 0, 2));
        foe.StatusEffects!.AddStatusEffect(paint, isOwn ? module : null);
        foe.StatusEffects.AddStatusEffect(dizzy, module);
        fight.For(0.5f);
        // Own paint must leave the foe at full health; the paint of others must be set off and
        // hurt.
        Assert.Equal(isOwn, foe.Health == foe.GetMaxHealth());
    }

    /// <summary>
    /// The burst strikes 8 times as hard as a hit, here with a quarter of the usual attack, and all foes that are covered in ice, also those out of
    /// the card's reach.
    /// </summary>
    [Theory]
    [InlineData(true, false, 800f)]
    [InlineData(false, false, 1000)]
    [InlineData(true, true, 1000)]
    public void Ice_bursts_once_when_a_card_that_may_do_it_makes_foes_dizzy(bool may, bool disabled, float left)
    {
        using var fight = new Skirmish();
        var assets = fight.Get<ContentLibrary>();
        var dizzy = new StatusEffectConfig(assets.Get<StatusEffect>("statuses/dizzy"), 1, isMultiplier: false, duration: 0.3f);
        var ice = new StatusEffectConfig(assets.Get<StatusEffect>("statuses/chilly"), 1, isMultiplier: true, duration: 9);
        var hero = fight.Hero(default,
            Make.Ability(recast: 1, onCast: new AbilityStatusOnFoesModule().With("config", dizzy)).Base("canTriggerCombo", may));
        // A hit of 100 becomes 25, and 8 times that is 200, which leaves 800. At full strength one
        // burst would take 800, and a second could not be told from a death blow.
        hero.StatusEffects!.AddStatusEffect(
            new StatusEffectConfig(assets.Get<StatusEffect>("statuses/bored"), 0.25f, isMultiplier: true, duration: 9), null);
        // One foe with ice within reach, one without ice beside it, and one with ice far away:
        // only the ice may decide who is struck.
        var (iced, dry, far) = (fight.Foe(new(0, 0, 2)), fight.Foe(new(1, 0, 2)), fight.Foe(new(0, 0, 9)));
        fight.Combat.RegisterEncounter(far);
        foreach (var foe in (BaseStats[])[iced, far]) foe.StatusEffects!.AddStatusEffect(ice, null);
        fight.Combat.SetComboDisabled(disabled);

        // The burst uses up the ice, so the second slam finds no combos and health stays where the
        // first left it.
        for (int slam = 0; slam < 2; slam++)
        {
            // Asked before the cast, since the cast itself changes the answer. Two are the foes
            // with ice.
            Assert.Equal(may && !disabled && slam == 0 ? 2 : 0, fight.Combat.FindCombos(hero.Ability()).Count);
            hero.Casts(iced);
            fight.For(1.5f);
            Assert.Equal((left, 1000, left), (iced.Health, dry.Health, far.Health));
        }
    }

    /// <summary>Short Circuit: 0.6 on a soaked target and 0.3 on each other foe.</summary>
    [Theory]
    [InlineData("musicians", true, true, false, true)]
    [InlineData("nerds", true, true, false, false)]
    [InlineData("musicians", false, true, false, false)] // the hit itself soaks
    [InlineData("musicians", true, false, false, false)]
    [InlineData("musicians", true, true, true, false)]
    public void A_combo_needs_its_element_its_status_and_an_ability_that_may(string element, bool soakedBefore, bool may,
        bool disabled, bool fires)
    {
        using var fight = new Skirmish();
        var (hero, target, other) = (fight.Hero(), fight.Foe(Vector3.UnitZ), fight.Foe(new(3, 0, 1)));
        fight.Combat.RegisterEncounter(target);
        fight.Combat.RegisterEncounter(other);
        fight.Combat.SetComboDisabled(disabled);
        var assets = fight.Get<ContentLibrary>();
        var soaked = new StatusEffectConfig(assets.Get<StatusEffect>("statuses/soaked"), 0, isMultiplier: false, duration: 9);
        if (soakedBefore) target.StatusEffects!.AddStatusEffect(soaked, null);

        // The hit is made by hand, without a card, so that element and permission can be chosen
        // separately. It takes 100 in every case.
        var hit = new HealthChangedSource(hero, -100) { DamageType = assets.Get<ElementalType>($"elements/{element}"), TriggerCombo = may };
        // The hit brings the status along, but only one that was there before it may count.
        // Otherwise the third case would fire.
        hit.SetAppliedStatusEffect(null, soaked);
        target.ModifyHealth(hit);
        fight.For(2);

        // A combo adds 60 to the hit of 100 on the target and takes 30 from the other foe, who is
        // not touched otherwise.
        Assert.Equal(fires ? 840 : 900, target.Health, 0.1f);
        Assert.Equal(fires ? 970 : 1000, other.Health, 0.1f);
    }
}
