using Engine.Content;
using Talvik.Stats;

namespace Talvik.Abilities;

/// <summary>Takes a share of the health that is left.</summary>
public sealed class AbilityPercentageDamageModule : AbilityFixedDamageModule
{
    /// <summary>Damage as a share of the target's current health; 0.25 is a quarter.</summary>
    [Authored] private float _percentCurrentHealthDamage;

    /// <summary>The same of the target's full health, on top. Without it nobody would ever fall, however often they are hit.</summary>
    [Authored] private float _percentFullHealthDamage;

    private protected override float DamageFor(BaseStats target) =>
        target.GetCurrentHealth() * _percentCurrentHealthDamage + target.GetMaxHealth() * _percentFullHealthDamage;
}
