using Engine.Content;
using Talvik.Common.Maths;
using Talvik.Stats;
using Talvik.StatusEffects;
using Comparison = Talvik.Common.Maths.Comparison;

namespace Talvik.Abilities;

/// <summary>Holds while every target of the ability has a status effect so many times; by default, while none has it.</summary>
public sealed class CountStatusEffectsPassiveTriggerCondition : PassiveTriggerConditionModule
{
    /// <summary>The effect that is counted, whoever it came from.</summary>
    [Authored(Required = true)] private StatusEffect _statusEffect = null!;

    /// <summary>How the count must compare with the value below.</summary>
    [Authored] private Comparison _comparison = Comparison.LessThan;

    [Authored] private int _comparisonValue = 1;

    public override bool Condition() => Array.TrueForAll(BaseAbility.TargetModule.GetTargets(null), Condition);

    public bool Condition(BaseStats target) =>
        _comparison.Compare(target.StatusEffects?.CountStatusEffectInstances(_statusEffect) ?? 0, _comparisonValue);
}
