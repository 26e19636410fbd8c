using Engine.Content;
using Talvik.Common.Objects;
using Talvik.Stats;

namespace Talvik.Abilities;

/// <summary>Changes a stat for a while.</summary>
public sealed class AbilityBuffModule : AbilityModule
{
    [Authored] private Stat _stat = Stat.Attack;

    /// <summary>Added to the stat, or multiplied with it.</summary>
    [Authored] private float _modifier;
    [Authored] private bool _isMultiplier;

    /// <summary>Seconds that the buff lasts.</summary>
    [Authored] private float _duration;

    public override void Setup(Ability ability)
    {
        base.Setup(ability);
        ability.Duration = _duration;
    }

    public override void Activate(BaseStats[] targets)
    {
        foreach (var target in targets)
            if (target.Exists()) target.ModifyStats(_stat, _modifier, _isMultiplier, modifyBase: false, _duration);
    }
}
