using Engine.Content;
using Talvik.Fight;
using Talvik.Stats;

namespace Talvik.Abilities;

/// <summary>Damages the caster.</summary>
public sealed class AbilitySelfDamageModule : AbilityModule
{
    private const float SecondsUntilGone = 1;

    /// <summary>Takes all the health that is left, instead of a fixed amount.</summary>
    [Authored] private bool _currentHealthAsDamage;
    [Authored] private int _damage = 1;

    /// <summary>Seconds before the damage is dealt.</summary>
    [Authored] private float _damageDelay;
    [Authored] private bool _ignoreDefence = true;
    [Authored] private bool _drawDamageText = true;
    [Authored] private bool _playHitVFX = true;

    /// <summary>A caster who dies of this damage is removed from the scene.</summary>
    [Authored] private bool _destroyIfHealthDropsToZero;

    public override ModuleLimitation Limitation => ModuleLimitation.CharacterSpecific;

    public override void Activate(BaseStats[] targets) => After(_damageDelay, () =>
    {
        var caster = Caster;
        caster.ModifyHealth(new HealthChangedSource(caster, -(_currentHealthAsDamage ? caster.GetCurrentHealth() : _damage))
        {
            IgnoreEvasion = true,
            IgnoreDefence = _ignoreDefence,
            DrawText = _drawDamageText,
            PlayHitVFX = _playHitVFX,
        });
        if (caster.IsDead && _destroyIfHealthDropsToZero) AbilitySource.Object.Destroy(SecondsUntilGone);
    });
}
