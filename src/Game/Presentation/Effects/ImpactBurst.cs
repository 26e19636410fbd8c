/*
 * Sets off a copy of an effect at floor height when a projectile that has triggered is destroyed;
 * one that goes untriggered leaves nothing.
 */
using Engine.Content;
using Engine.Objects;
using Talvik.Abilities;
using Talvik.Common.Maths;

namespace Talvik.Presentation.Effects;

/// <summary>What one sees where a projectile has hit.</summary>
public sealed class ImpactBurst : Behaviour
{
    [Authored(Required = true)] private AbilityVisualEffect _effect = null!;

    private AbilityVisualEffectProjectile? _projectile;

    protected override void OnCreated() => _projectile = Object.Get<AbilityVisualEffectProjectile>();

    protected override void OnDestroyed()
    {
        if (_projectile is not { Triggered: true } projectile) return;
        // The hit may be in mid-air, so the height comes from the target, else from the source,
        // and from the projectile itself only without either.
        float floor = projectile.AbilityTarget?.Transform.Position.Y ?? projectile.AbilitySource?.Transform.Position.Y
            ?? Transform.Position.Y;
        _effect.Copy(Transform.Position.WithY(floor), Transform.Rotation).SetupVFX();
    }
}
