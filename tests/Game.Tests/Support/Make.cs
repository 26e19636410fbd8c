/*
 * Builds abilities whose authored fields are set by name through With, so the compiler does not
 * notice when a field is renamed. Ability fills the basic, charge and target modules; the
 * extensions then change that same ability in place and hand it back for chaining.
 */
using Talvik.Abilities;

namespace Game.Tests;

/// <summary>Abilities as content would write them.</summary>
internal static class Make
{
    /// <summary>Ready from the start, and again after the seconds.</summary>
    public static Ability Ability(float castTime = 0, float recast = 1, float range = 10, AbilityType type = AbilityType.PhysicalAbility,
        params AbilityModule[] onCast) =>
        Ability<Ability>(castTime, recast, range, type, onCast);

    public static T Ability<T>(float castTime, float recast, float range, AbilityType type, AbilityModule[] onCast) where T : Ability, new()
    {
        // T is created here so that a test can have its own kind of ability with the same basic
        // data.
        var ability = new T
        {
            BaseModule = new AbilityBaseModule().With("castTime", castTime).With("type", type).With("abilityName", "Slam"),
            ChargeModule = new AbilityChargeDurationModule().With("recastTime", recast).With("startingChargePercentage", 1f),
            TargetModule = new AbilityTargetModule().With("targetType", AbilityTargetType.Enemy).With("maxRange", range),
        };
        ability.OnCastModules.AddRange(onCast);
        return ability;
    }

    /// <summary>
    /// Adds to the modules already there. It returns a plain Ability, while Base and Target keep
    /// the derived type, so it belongs last in a chain that needs that type.
    /// </summary>
    public static Ability OnHit(this Ability ability, params AbilityModule[] modules)
    {
        ability.OnHitModules.AddRange(modules);
        return ability;
    }

    /// <summary>Changes an authored field of the ability's basic data.</summary>
    public static T Base<T>(this T ability, string field, object value) where T : Ability
    {
        ability.BaseModule.With(field, value);
        return ability;
    }

    public static T Target<T>(this T ability, string field, object value) where T : Ability
    {
        ability.TargetModule.With(field, value);
        return ability;
    }
}
