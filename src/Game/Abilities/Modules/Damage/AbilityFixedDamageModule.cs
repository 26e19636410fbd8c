using Engine.Content;
using Talvik.Fight;
using Talvik.Roster;
using Talvik.Stats;
using Talvik.StatusEffects;

namespace Talvik.Abilities;

/// <summary>Damage that needs no caster's stats, so potions and rooms can deal it. It is not reported as the caster's hit.</summary>
public abstract class AbilityFixedDamageModule : AbilityModule
{
    /// <summary>Seconds before the damage is dealt.</summary>
    [Authored] private float _damageDelay;

    /// <summary>The clique whose damage it is. Left out, it is nobody's.</summary>
    [Authored] private ElementalType? _damageType;
    [Authored] private StatusEffectConfig? _statusEffect;
    [Authored] private AbilityVisualEffectConfig? _hitEffect;
    [Authored] private bool _canBeDodged;

    public override StatusEffectConfig? Leaves => _statusEffect;

    public override void Activate(BaseStats[] targets) => After(_damageDelay, () => Serve(GreatBlows.WorstOffFirst(targets), Hit));

    internal override float HarmTo(BaseStats target) => DamageFor(target) * target.ElementFactor(_damageType);

    private protected abstract float DamageFor(BaseStats target);

    private void Hit(BaseStats target)
    {
        var harm = new HealthChangedSource
        {
            AbilitySet = AbilitySource,
            Ability = BaseAbility,
            Delta = -DamageFor(target),
            DamageType = _damageType,
            TriggerCombo = BaseAbility.BaseModule.CanTriggerCombo,
            IgnoreEvasion = !_canBeDodged,
            IsUnannounced = AbilitySource.Stats != null && !GreatBlows.IsSeenComing(BaseAbility),
        };
        harm.SetAppliedStatusEffect(this, _statusEffect);
        if (target.ModifyHealth(harm) != null) _hitEffect.Show(AbilitySource.Transform, target, VisualOrientationType.AbilityDirection);
    }
}
