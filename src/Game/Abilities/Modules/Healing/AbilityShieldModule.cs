using Engine.Content;
using Engine.Injection;
using Talvik.Fight;
using Talvik.Stats;

namespace Talvik.Abilities;

/// <summary>Adds a shield that absorbs damage.</summary>
public sealed class AbilityShieldModule : AbilityModule
{
    [Authored] private ShieldType _shieldType;

    /// <summary>The shield's strength: points, or a share where 0.2 is a fifth.</summary>
    [Authored] private float _shieldValue = 0.2f;

    /// <summary>Seconds before the shield appears.</summary>
    [Authored] private float _shieldDelay;

    /// <summary>Whoever the ability itself is for.</summary>
    [Authored] private bool _shieldsOnlyCaster;

    [Inject] private readonly CombatService _combatService = null!;

    /// <summary>Whoever gets it if the ability is cast now.</summary>
    internal BaseStats[] FindShielded() => _shieldsOnlyCaster ? [Caster] : BaseAbility.FindTargets();

    public override void Activate(BaseStats[] targets) => ServeAfter(_shieldDelay, _shieldsOnlyCaster ? [Caster] : targets, target =>
    {
        float strength = _shieldType switch
        {
            ShieldType.PercentMaxHealth => target.GetStatValue(Stat.MaxHealth) * _shieldValue,
            ShieldType.RawValue => _shieldValue,
            _ => throw new ArgumentOutOfRangeException(nameof(_shieldType), _shieldType, null),
        };
        target.ModifyShield(strength);
        _combatService.Shielded(BaseAbility, strength);
    });
}

public enum ShieldType
{
    PercentMaxHealth = 0,
    RawValue = 1,
}
