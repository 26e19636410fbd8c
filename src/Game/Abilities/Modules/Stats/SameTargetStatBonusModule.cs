using Engine.Content;
using Talvik.Fight;
using Talvik.Stats;

namespace Talvik.Abilities;

/// <summary>Raises a stat with every cast at the same target. A new target removes all modifiers of that stat, also others'.</summary>
public sealed class SameTargetStatBonusModule : AbilityModule
{
    [Authored] private Stat _stat = Stat.DamageBonus;
    [Authored] private StatModType _statModType;

    /// <summary>The bonus: points, or a share of another stat.</summary>
    [Authored] private float _statModValue;

    /// <summary>The stat that the bonus is a share of.</summary>
    [Authored] private Stat _percentageBaseStat = Stat.Attack;

    private BaseStats? _lastTarget;

    public override void Activate(BaseStats[] targets)
    {
        if (AbilitySource.Character?.Object.Get<TargetTracker>() is not { } tracker) return;
        var aimedAt = tracker.Target;
        foreach (var target in targets)
        {
            if (aimedAt == _lastTarget) target.AddStatModifier(_stat, BonusFor(target), isMultiplier: false, modifyBase: false);
            else target.RemoveStatModifiers(_stat, baseModifiers: false);
        }
        _lastTarget = aimedAt;
    }

    private float BonusFor(BaseStats target) => _statModType switch
    {
        StatModType.RawValue => _statModValue,
        StatModType.Percentage => target.GetStatValue(_percentageBaseStat) * _statModValue,
        _ => 0,
    };
}

public enum StatModType
{
    RawValue = 0,
    Percentage = 1,
}
