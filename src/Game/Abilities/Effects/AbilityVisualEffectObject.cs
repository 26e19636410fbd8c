/*
 * Sizes and places a particle effect once, in SetupVFX, and leaves its end to the timer that
 * EndAfter starts.
 */
using Engine.Content;

namespace Talvik.Abilities;

/// <summary>A lasting effect that is attached to the ability's target.</summary>
public sealed class AbilityVisualEffectObject : AbilityVisualEffectLasting
{
    /// <summary>Offset from the target's feet.</summary>
    [Authored] private Vector3 _offset;
    [Authored] private bool _useAbilitySizeAsScale;

    public override void SetupVFX()
    {
        base.SetupVFX();
        float scale = _useAbilitySizeAsScale ? Ability?.ShapeSecondarySize ?? 1 : 1;
        Transform.LocalScale = new Vector3(scale);
        _particleSystem?.Radius = scale;
        // A cast at a position ignores the target and the offset. Otherwise the effect becomes a
        // child of its target and moves with it, or stays where it is without one.
        if (Ability?.CastType == AbilityCastType.AbilityPosition) Transform.Position = Ability.TargetModule.TargetPosition;
        else if (AbilityTarget is { } target)
        {
            Transform.Position = target.Transform.Position + _offset;
            Object.SetParent(target.Object);
        }
        EndAfter(Duration);
    }
}
