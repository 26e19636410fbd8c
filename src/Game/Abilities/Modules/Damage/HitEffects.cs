using Engine.Objects;
using Talvik.Common.Maths;
using Talvik.Stats;

namespace Talvik.Abilities;

internal static class HitEffects
{
    /// <param name="orientation">Used in place of the config's own orientation.</param>
    /// <param name="noBoneOffset">Offset from the target's feet, used when its body lacks the bone.</param>
    /// <param name="size">As a multiple of how its parts were made.</param>
    public static void Show(this AbilityVisualEffectConfig? config, Transform source, BaseStats target,
        VisualOrientationType orientation, Vector3 noBoneOffset = default, float size = 1)
    {
        if (config == null || (config.HitType == OnHitType.OnKill && !target.IsDead)) return;
        var bone = target.ComponentCache.FindBone(config.BoneTransform);
        var place = bone?.Position ?? target.Transform.Position + noBoneOffset;
        var way = (place - source.Position).SafeNormalise();
        var rotation = orientation switch
        {
            VisualOrientationType.AbilityDirection => Angles.LookRotation(way, Vector3.UnitY),
            VisualOrientationType.AbilityDirectionFlipped => Angles.LookRotation(-way, Vector3.UnitY),
            _ => source.Rotation,
        };
        var shown = config.VisualEffect.Copy(place, rotation);
        foreach (var part in shown.Object.Children) part.Transform.LocalScale *= size;
        shown.SetupVFX();
    }
}
