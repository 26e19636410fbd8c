using Engine.Content;
using Engine.Loop;
using Engine.Objects;
using Talvik.Stats;

namespace Talvik.Abilities;

/// <summary>
/// Sends one projectile from target to target, in the order of their distance from the caster. Whoever it can stop in a great blow goes first.
/// </summary>
public sealed class AbilityRicochetProjectileModule : AbilityModule
{
    private static readonly Vector3 FlightHeight = Vector3.UnitY;

    [Authored(Required = true)] private AbilityVisualEffectProjectile _projectile = null!;
    [Authored] private ProjectileConfig _config;

    /// <summary>Seconds before the projectile leaves.</summary>
    [Authored(Min = 0)] private float _spawnProjectileDelay;

    /// <summary>Seconds that the projectile stays after its last hit.</summary>
    [Authored(Min = 0)] private float _delayBeforeDestoy;

    /// <summary>The most targets that the projectile hits.</summary>
    [Authored] private int _maxBounces = 3;

    public override void Setup(Ability ability)
    {
        base.Setup(ability);
        ability.AbilityHeight = _config.ProjectileHeight;
    }

    public override void Activate(BaseStats[] targets) => Throw(targets).Detach();

    /// <summary>By way of all who are hit before.</summary>
    public override float SecondsTo(BaseStats foe)
    {
        float seconds = _spawnProjectileDelay;
        var from = AbilitySource.AbilitySetTransform.Position;
        foreach (var target in Order(BaseAbility.FindTargets()))
        {
            seconds += _config.LongestFlight(Vector3.Distance(from, target.Transform.Position));
            if (target == foe) break;
            from = target.Transform.Position;
        }
        return seconds;
    }

    /// <summary>Once in the air it flies to its end, whatever becomes of the cast.</summary>
    private async Task Throw(BaseStats[] targets)
    {
        var work = Begin();
        try
        {
            await Wait.Seconds(_spawnProjectileDelay);
            if (IsDestroyed) return;
            var start = AbilitySource.AbilitySetTransform.Position;
            var inOrder = Order(targets);
            var projectile = _projectile.Launch(this, _config, Launcher.SpawnPoint(AbilitySource),
                AbilitySource.Transform.Rotation, inOrder.FirstOrDefault());
            if (inOrder.Length > 0) await Bounce(projectile, start, inOrder);
        }
        finally
        {
            work.End();
        }
    }

    private BaseStats[] Order(BaseStats[] targets)
    {
        var start = AbilitySource.AbilitySetTransform.Position;
        return [.. targets.Where(static target => !target.IsDestroyed).OrderBy(SecondsToBlow)
            .ThenBy(target => Vector3.DistanceSquared(start, target.Transform.Position))];
    }

    private float SecondsToBlow(BaseStats target) => GreatBlows.FindSoonest(target) is { } blow && !GreatBlows.IsWithstood(BaseAbility, target)
        ? blow.RemainingCharge : float.PositiveInfinity;

    private async Task Bounce(AbilityVisualEffectProjectile projectile, Vector3 start, BaseStats[] targets)
    {
        projectile.AutoDestroyOnTrigger = false;
        foreach (var target in targets.Take(_maxBounces))
        {
            if (target.IsDestroyed) continue;
            var goal = target.Transform.Position;
            projectile.Transform.Position = start + FlightHeight;
            projectile.Transform.Rotation = Angles.LookRotation(goal - start, Vector3.UnitY);
            projectile.UpdateTarget(target);
            start = goal;
            while (projectile is { Triggered: false, IsDestroyed: false }) await Wait.NextFrame();
            if (projectile.IsDestroyed) return;
        }
        await Wait.Seconds(_delayBeforeDestoy);
        if (!projectile.IsDestroyed) projectile.DestroyProjectile();
    }
}
