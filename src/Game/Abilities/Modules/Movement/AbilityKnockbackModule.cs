using Engine.Content;
using Talvik.Common.Maths;
using Talvik.Stats;

namespace Talvik.Abilities;

/// <summary>Pushes the targets away from the caster.</summary>
public sealed class AbilityKnockbackModule : AbilityModule
{
    /// <summary>Seconds before the push.</summary>
    [Authored] private float _delay;

    /// <summary>How far targets are pushed, in metres.</summary>
    [Authored] private float _knockbackAmount;

    /// <summary>Seconds that the push takes; 0 moves the targets at once.</summary>
    [Authored] private float _knockbackDuration = 0.3f;

    /// <summary>Also pushes the targets in a fixed direction, given in the caster's space.</summary>
    [Authored] private bool _applyDirection;
    [Authored] private Vector3 _knockbackDirection;

    public override void Activate(BaseStats[] targets) => ServeAfter(_delay, targets, target =>
    {
        var caster = AbilitySource.Transform;
        var way = (target.Transform.Position - caster.Position).SafeNormalise() * _knockbackAmount;
        if (_applyDirection) way += caster.DirectionToWorld(_knockbackDirection);
        Push.Launch(target, target.Transform.Position + way, _knockbackDuration);
    });
}
