using Engine.Content;
using R3;
using Talvik.Stats;

namespace Talvik.Abilities;

/// <summary>Fires at every change of its owner's health, or of a stat, while that value lies beyond a threshold.</summary>
public sealed class AbilityPassiveStatsTriggerModule : AbilityPassiveTriggerModule
{
    [Authored] private StatTriggerType _triggerType;

    /// <summary>The stat that is watched, when it is not health.</summary>
    [Authored] private Stat _characterStatType;
    [Authored] private StatTriggerValueType _triggerValueType;
    [Authored] private StatTriggerThresholdType _triggerThresholdType;

    /// <summary>The threshold: points, or a share of max health where 0.5 is half.</summary>
    [Authored] private float _triggerValue;

    public override IEnumerable<Observable<Unit>> GetObservables()
    {
        var (values, full) = _triggerType switch
        {
            StatTriggerType.Health => (Caster.ObserveHealth, Stat.MaxHealth),
            StatTriggerType.CharacterStat => (Caster.ObservableStatValue(_characterStatType), _characterStatType),
            _ => throw new ArgumentOutOfRangeException(nameof(_triggerType), _triggerType, null),
        };
        return [values.Where(value => EvaluateStatTrigger(value, Caster.GetStatValue(full))).AsUnitObservable()];
    }

    public bool EvaluateStatTrigger(float value, float maxValue)
    {
        if (_triggerValueType == StatTriggerValueType.Percentage) value /= maxValue;
        return _triggerThresholdType switch
        {
            StatTriggerThresholdType.GreaterThan => value > _triggerValue,
            StatTriggerThresholdType.LessThan => value < _triggerValue,
            _ => false,
        };
    }
}

public enum StatTriggerType
{
    Health = 0,
    CharacterStat = 2,
}

public enum StatTriggerValueType
{
    RawValue = 0,
    Percentage = 1,
}

public enum StatTriggerThresholdType
{
    GreaterThan = 0,
    LessThan = 1,
}
