using Engine.Content;
using Talvik.Roster;
using Talvik.Stats;
using Talvik.StatusEffects;

namespace Talvik.Abilities;

/// <summary>Repeats an attack on a timer. Each tick chooses its targets anew.</summary>
public sealed class AbilityDamageOverTimeModule : AbilityModule
{
    [Authored] private float _damageMultiplier = 1;

    /// <summary>Seconds before the first blow.</summary>
    [Authored] private float _damageDelay;
    [Authored] private ElementalType? _damageType;

    /// <summary>The hits end when their number exceeds this; at one hit a second it is the duration in seconds.</summary>
    [Authored] private float _damageDuration = 1;

    /// <summary>Seconds between two blows.</summary>
    [Authored(Min = 0.01)] private float _damageTickRate = 0.03f;
    [Authored] private StatusEffectConfig? _statusEffect;

    public override void Setup(Ability ability)
    {
        base.Setup(ability);
        ability.Duration = _damageDelay + _damageDuration;
    }

    public override void Activate(BaseStats[] targets)
    {
        var first = targets.FirstOrDefault();
        Repeat(_damageDelay, _damageTickRate, blow =>
        {
            foreach (var target in BaseAbility.TargetModule.GetTargets(first)) Hit(target);
            return blow + (int)_damageTickRate <= _damageDuration;
        });
    }

    private void Hit(BaseStats target)
    {
        var attack = Caster.GenerateAttack(_damageMultiplier);
        attack.DamageType = _damageType;
        attack.SetAppliedStatusEffect(this, _statusEffect);
        AbilitySource.OnHit(target.ModifyHealth(attack));
    }
}
