using Engine.Content;
using Talvik.Stats;

namespace Talvik.Abilities;

/// <summary>Heals by a share of the target's health, or by a number of points.</summary>
public sealed class AbilityHealModule : AbilityHealingModule
{
    [Authored] private bool _usePercentageBasedHeal = true;
    [Authored] private int _flatHealValue;

    /// <summary>Healing as a share of max health; 0.2 is a fifth.</summary>
    [Authored] private float _maxHealthPercentage = 0.2f;

    public bool UsePercentageBasedHeal => _usePercentageBasedHeal;

    public override void Activate(BaseStats[] targets) => ServeAfter(_healDelay, targets, target =>
        Heal(target, _usePercentageBasedHeal ? target.GetStatValue(Stat.MaxHealth) * _maxHealthPercentage : _flatHealValue));
}
