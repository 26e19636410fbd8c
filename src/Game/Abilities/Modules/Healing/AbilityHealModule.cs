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

    /// <summary>The share of max health that everybody has afterwards, however hurt they were.</summary>
    [Authored(Min = 0, Max = 1)] private float _leavesAtLeast;

    /// <summary>Heals all of the squad, whomever the ability itself is for.</summary>
    [Authored] private bool _healsSquad;

    public bool UsePercentageBasedHeal => _usePercentageBasedHeal;

    /// <summary>Of its target's full health.</summary>
    internal float Share => _usePercentageBasedHeal ? _maxHealthPercentage : 0;

    public override void Activate(BaseStats[] targets) => ServeAfter(_healDelay, _healsSquad ? FindSquad() : targets, target =>
    {
        float full = target.GetStatValue(Stat.MaxHealth);
        float amount = _usePercentageBasedHeal ? full * _maxHealthPercentage : _flatHealValue;
        Heal(target, MathF.Max(amount, full * _leavesAtLeast - target.Health));
    });

    private BaseStats[] FindSquad() =>
        [.. (AbilitySource.Character?.OwningParty?.Members ?? []).Select(static hero => hero.Stats).Where(static hero => !hero.IsDead)];
}
