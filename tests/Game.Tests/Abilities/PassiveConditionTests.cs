/*
 * Gives one passive to three heroes, to see that its condition is judged for each owner alone. The
 * condition wraps a trigger that listens for damage taken, and lets the signal through depending
 * on a status effect.
 */
using Talvik.Abilities;
using Talvik.Fight;
using Talvik.Stats;
using Talvik.StatusEffects;

namespace Game.Tests.Abilities;

public class PassiveConditionTests
{
    [Fact]
    public void A_condition_filters_the_signals_of_each_owner_apart()
    {
        using var fight = new Skirmish();
        var mark = new StatusEffect();
        var passive = Make.Ability<PassiveAbility>(0, 0.1f, 10, AbilityType.PassiveAbility,
            [new AbilityAttackBlockModule().With("attackBlocks", 1)])
            .Target("targetType", AbilityTargetType.Self);
        passive.PassiveTriggerModule = new CountStatusEffectsPassiveTriggerCondition().With("statusEffect", mark)
            .With("decorated", new AbilityPassiveOnHitTriggerModule().With("hitType", HitType.TakeDamage));
        var (clean, marked, spared) = (fight.Hero(default, passive), fight.Hero(default, passive), fight.Hero(default, passive));
        marked.StatusEffects!.AddStatusEffect(new StatusEffectConfig(mark, 0, isMultiplier: false, duration: 9), null);

        foreach (var hero in (BaseStats[])[clean, marked]) hero.ModifyHealth(new HealthChangedSource(null, -1));
        fight.For(0.5f);

        // The first was hurt without the mark and gains a block, the second was hurt but carries
        // the mark, and the third got no signal at all.
        Assert.Equal((1, 0, 0), (clean.AttackBlocks, marked.AttackBlocks, spared.AttackBlocks));
    }
}
