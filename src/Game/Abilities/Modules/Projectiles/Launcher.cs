/*
 * Finds where projectiles start and launches a copy of an authored template, for the modules that
 * send them.
 */
using Engine.Objects;
using Talvik.Entities;
using Talvik.Stats;

namespace Talvik.Abilities;

internal static class Launcher
{
    /// <summary>
    /// Added in world space, so the caster's rotation does not tilt it.
    /// </summary>
    private static readonly Vector3 NoBoneOffset = Vector3.UnitY;

    /// <summary>Where a projectile starts: at the caster's hand or bow, if the body has that bone.</summary>
    public static Vector3 SpawnPoint(AbstractAbilitySet caster, SkeletonReference? bone = null) =>
        caster.ComponentCache.FindBone(bone)?.Position ?? caster.Transform.Position + NoBoneOffset;

    /// <summary>
    /// Waves and shots straight ahead pass no target. The copy is returned because the ricochet
    /// module keeps steering it.
    /// </summary>
    public static AbilityVisualEffectProjectile Launch(this AbilityVisualEffectProjectile template, AbilityModule module,
        ProjectileConfig config, Vector3 from, Quaternion rotation, BaseStats? target = null)
    {
        var projectile = template.Copy(from, rotation);
        projectile.CreateVFX(module.BaseAbility, module.AbilitySource, target);
        projectile.SetupProjectile(config);
        return projectile;
    }
}
