using Engine.Content;
using Talvik.Common.Maths;
using Talvik.Fight;
using Talvik.Stats;

namespace Talvik.Abilities;

/// <summary>Attacks the targets and kills the caster. The damage follows the health that the caster had left.</summary>
public sealed class AbilitySelfDestructModule : AbilityModule
{
    /// <summary>Damage factor when the caster has almost no health left.</summary>
    [Authored] private float _minHealthDamageMultiplier = 1;

    /// <summary>Damage factor when the caster has full health.</summary>
    [Authored] private float _maxHealthDamageMultiplier = 1;

    /// <summary>Seconds before the damage is dealt.</summary>
    [Authored] private float _damageDelay;

    public override void Activate(BaseStats[] targets) => After(_damageDelay, () =>
    {
        var caster = Caster;
        float health = caster.GetCurrentHealth();
        float multiplier = MathUtils.Lerp(_minHealthDamageMultiplier, _maxHealthDamageMultiplier,
            health / caster.GetStatValue(Stat.MaxHealth));
        Serve(targets, target => target.ModifyHealth(caster.GenerateAttack(multiplier)));
        caster.ModifyHealth(new HealthChangedSource(caster, -health) { IgnoreEvasion = true, IgnoreDefence = true });
    });
}
