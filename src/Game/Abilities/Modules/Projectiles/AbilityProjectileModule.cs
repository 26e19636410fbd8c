using Engine.Content;
using Talvik.Entities;
using Talvik.Stats;

namespace Talvik.Abilities;

/// <summary>Sends a projectile to each target, or one straight ahead. Its hit activates the on-trigger modules.</summary>
public sealed class AbilityProjectileModule : AbilityModule
{
    [Authored(Required = true)] private AbilityVisualEffectProjectile _projectile = null!;
    [Authored] private ProjectileConfig _config;

    /// <summary>Seconds before the projectiles leave.</summary>
    [Authored] private float _spawnProjectileDelay;

    /// <summary>The projectiles fall on their targets from above.</summary>
    [Authored] private bool _spawnOnTopOfEnemies;

    /// <summary>The height from which they fall, in metres.</summary>
    [Authored] private float _height = 10;

    /// <summary>The bone from which projectiles leave. Left out, it is the caster's middle.</summary>
    [Authored] private SkeletonReference? _projectileSpawnPosition;

    public bool SpawnOnTopOfEnemies => _spawnOnTopOfEnemies;

    public override void Setup(Ability ability)
    {
        base.Setup(ability);
        ability.AbilityHeight = _config.ProjectileHeight;
    }

    public override void Activate(BaseStats[] targets) => After(_spawnProjectileDelay, () =>
    {
        if (targets.Length == 0) Launch(null);
        foreach (var target in targets) Launch(target.IsDestroyed ? null : target);
    });

    public override float SecondsTo(BaseStats foe) =>
        _spawnProjectileDelay + _config.LongestFlight(Vector3.Distance(FindStart(foe), foe.Transform.Position));

    private void Launch(BaseStats? target) => _projectile.Launch(this, _config, FindStart(target), AbilitySource.Transform.Rotation, target);

    private Vector3 FindStart(BaseStats? target) => _spawnOnTopOfEnemies && target != null
        ? target.Transform.Position + new Vector3(0, _height, 0)
        : Launcher.SpawnPoint(AbilitySource, _projectileSpawnPosition);
}
