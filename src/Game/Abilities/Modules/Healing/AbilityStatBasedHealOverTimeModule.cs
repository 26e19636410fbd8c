using Engine.Content;
using Talvik.Stats;

namespace Talvik.Abilities;

/// <summary>Repeats a heal on a timer. Each tick chooses its targets anew; the cast lasts only until the first.</summary>
public sealed class AbilityStatBasedHealOverTimeModule : AbilityHealingModule
{
    /// <summary>The caster's stat that each heal is computed from.</summary>
    [Authored] private Stat _stat = Stat.Attack;

    /// <summary>The heals end when their number exceeds this; at one heal a second it is the duration in seconds.</summary>
    [Authored] private float _healDuration = 1;

    /// <summary>Seconds between two heals.</summary>
    [Authored(Min = 0.01)] private float _healTickRate = 0.5f;

    private float _healConstant = 1;

    /// <summary>How many heals each target gets.</summary>
    public int Heals => (int)_healDuration - (int)_healTickRate + 2;

    public override void Setup(Ability ability)
    {
        base.Setup(ability);
        _healConstant = Caster.Config?.GroupHealConstant ?? _healConstant;
    }

    public override void Activate(BaseStats[] targets)
    {
        var first = targets.FirstOrDefault();
        Repeat(_healDelay, _healTickRate, step =>
        {
            if (step == 0) SetActive(false);
            foreach (var target in BaseAbility.TargetModule.GetTargets(first)) Heal(target, Caster.GetStatValue(_stat) * _healConstant);
            return step + (int)_healTickRate <= _healDuration;
        });
    }
}
