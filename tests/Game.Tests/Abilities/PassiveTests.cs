/*
 * Runs one fixed story of hits, deaths, healing and a status effect past each kind of passive
 * trigger and counts the answers. Every answer adds 1 to a stat of the hero through a long buff,
 * so the stat's gain at the end is the count. The table gives the expected count for each trigger.
 * A new step in the story can change the count of any row.
 */
using Talvik.Abilities;
using Talvik.Fight;
using Talvik.Roster;
using Talvik.Stats;
using Talvik.StatusEffects;

namespace Game.Tests.Abilities;

public class PassiveTests
{
    /// <summary>
    /// Table and test have to mean the same element and the same effect, so both use these objects.
    /// </summary>
    private static readonly ElementalType Ice = new();
    private static readonly StatusEffect Dizzy = new StatusEffect().With("statusEffectType", StatusEffectType.Negative);

    /// <summary>
    /// Three fighters die in the story, but the friend who kills himself adds nothing to the count
    /// of 2 for kills by friends. The row for little health also gives 2: the blow leaves 200 of
    /// 1000 and the heal makes it 250, both below 0.3.
    /// </summary>
    public static TheoryData<string, AbilityPassiveTriggerModule, int> Triggers => new()
    {
        { "a hit", new AbilityPassiveOnHitTriggerModule(), 1 },
        { "a blow taken, and a heal too", new AbilityPassiveOnHitTriggerModule().With("hitType", HitType.TakeDamage), 2 },
        { "a kill", new AbilityPassiveOnKillTriggerModule().With("requireKillingShot", true), 1 },
        { "a kill by a friend too", new AbilityPassiveOnKillTriggerModule(), 2 },
        { "little health left", new AbilityPassiveStatsTriggerModule().With("triggerValueType", StatTriggerValueType.Percentage)
            .With("triggerThresholdType", StatTriggerThresholdType.LessThan).With("triggerValue", 0.3f), 2 },
        { "a status effect", new AbilityPassiveStatusTriggerModule().With("triggerEffect", Dizzy), 1 },
        { "a cast", new AbilityOnCastAbilityTriggerModule().With("triggertype", AbilityCastTriggerType.Ultimate), 1 },
        { "a foe of a certain element", new AbilityPassiveTargetTypeTriggerModule().With("triggerType", Ice), 1 },
        { "a new target and each hit", new AbilityPassiveOnHitChangeTargetTriggerModule(), 3 },
        { "nothing, without luck", new AbilityPassiveOnHitTriggerModule().With("triggerChance", 0f), 0 },
    };

    [Theory]
    [MemberData(nameof(Triggers))]
    public void A_passive_answers_to(string what, AbilityPassiveTriggerModule trigger, int answers)
    {
        using var fight = new Skirmish();
        // Fixes the draw at 0.5, so that a trigger chance of 0 fails in every run.
        using var chance = new ScriptedRandom(0.5);
        // The buff lasts 600 seconds and the story about 4.5, so no answer runs out before the
        // count.
        var passive = Make.Ability<PassiveAbility>(0, 0.1f, 10, AbilityType.PassiveAbility,
            [new AbilityBuffModule().With("stat", Stat.Support).With("modifier", 1f).With("duration", 600f)])
            .Target("targetType", AbilityTargetType.Self);
        passive.PassiveTriggerModule = trigger;
        var hero = fight.Hero(default, Make.Ability(onCast: new AbilityDamageModule()), passive);
        var (friend, foe, other) = (fight.Hero(new(1, 0, 0)), fight.Foe(new(0, 0, 1)), fight.Foe(new(0, 0, 2)));
        other.SetHealth(1);
        // One blow of 100 has to kill this foe, because the story needs a hit and a kill from the
        // same cast.
        foe.SetHealth(50);
        fight.For(0.5f);

        other.SetType(Ice);
        foreach (var enemy in (BaseStats[])[foe, other]) fight.Combat.RegisterEncounter(enemy);
        // The pause after each step keeps the answers to one event apart from those to the next.
        fight.For(0.5f);
        hero.Object.Get<TargetTracker>()!.SetTarget(foe);
        fight.For(0.5f);
        hero.Casts(foe); // falls
        fight.For(0.5f);
        other.ModifyHealth(new HealthChangedSource(friend, -1)); // falls
        fight.For(0.5f);
        friend.ModifyHealth(new HealthChangedSource(friend, -9999)); // burns to death
        fight.For(0.5f);
        hero.ModifyHealth(new HealthChangedSource(foe, -800));
        fight.For(0.5f);
        hero.ModifyHealth(new HealthChangedSource(friend, 50));
        fight.For(0.5f);
        hero.StatusEffects!.AddStatusEffect(new StatusEffectConfig(Dizzy, 0, isMultiplier: false, duration: 60), null);
        fight.For(0.5f);
        // The stat stands at 10 without any buff, so that much is taken off.
        Assert.True(answers == hero.GetStatValue(Stat.Support) - 10, $"{what}: {hero.GetStatValue(Stat.Support) - 10}");
    }
}
