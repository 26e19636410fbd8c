using Engine.Content;
using Engine.Objects;
using Talvik.Stats;

namespace Talvik.Abilities;

/// <summary>Sends waves of projectiles over the ground that the ability covers: a fan, a ring or a row.</summary>
public sealed class AbilityMultiProjectileModule : AbilityModule
{
    [Authored] private AbilityVisualEffectProjectile? _projectile;
    [Authored] private ProjectileConfig _config;

    /// <summary>Number of projectiles in each wave.</summary>
    [Authored] private int _projectilesAmount = 1;

    /// <summary>Seconds before the first wave.</summary>
    [Authored] private float _initialDelay;
    [Authored] private int _waves = 1;

    /// <summary>Seconds between two waves.</summary>
    [Authored] private int _delayBetweenWaves;

    public override void Activate(BaseStats[] targets)
    {
        if (_projectile != null) After(_initialDelay, () => SendAll(_projectile));
    }

    private void SendAll(AbilityVisualEffectProjectile projectile)
    {
        if (BaseAbility.TargetShape.Shape == AbilityShapes.None)
        {
            var single = projectile.Copy();
            single.CreateVFX(BaseAbility, AbilitySource, null);
            single.SetupVFX();
            return;
        }
        SendWave(projectile);
        if (_waves < 2) return;
        Repeat(_delayBetweenWaves, _delayBetweenWaves, wave =>
        {
            SendWave(projectile);
            return wave + 2 < _waves;
        });
    }

    private void SendWave(AbilityVisualEffectProjectile projectile)
    {
        for (int i = 0; i < _projectilesAmount; i++)
        {
            var (offset, turn) = Place(i);
            var rotation = AbilitySource.Transform.Rotation * Angles.ToRotation(new Vector3(0, turn, 0));
            projectile.Launch(this, _config, AbilitySource.Transform.Position + offset, rotation);
        }
    }

    /// <summary>A projectile's offset from the caster in world space, and its turn from the caster's facing in degrees.</summary>
    private (Vector3 Offset, float Turn) Place(int index)
    {
        float size = BaseAbility.ShapePrimarySize;
        float across = _projectilesAmount > 1 ? size / (_projectilesAmount - 1) * index - size / 2 : 0;
        return BaseAbility.TargetShape.Shape switch
        {
            AbilityShapes.Cone => (Vector3.UnitY, across),
            AbilityShapes.Sphere => (Vector3.Zero, 360f / _projectilesAmount * index),
            _ => (new Vector3(across, 0, 0), 0),
        };
    }
}
