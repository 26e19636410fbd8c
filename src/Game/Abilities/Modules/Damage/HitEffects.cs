using Engine.Objects;
using Talvik.Common.Maths;
using Talvik.Entities;
using Talvik.Stats;

namespace Talvik.Abilities;

internal static class HitEffects
{
    /// <param name="orientation">Instead of what the config says.</param>
    /// <param name="noBoneOffset">From the feet of those whose body has no such bone.</param>
    public static void Show(this AbilityVisualEffectConfig? config, Transform source, BaseStats target, VisualOrientationType orientation, Vector3 noBoneOffset = default)
    {
        if (config == null || (config.HitType == OnHitType.OnKill && !target.IsDead)) return;
        var bone = target.ComponentCache.GetCachedComponent<SkeletonReferences>()?.GetTransform(config.BoneTransform);
        var place = bone?.Position ?? target.Transform.Position + noBoneOffset;
        var way = (place - source.Position).SafeNormalise();
        var rotation = orientation switch
        {
            VisualOrientationType.AbilityDirection => Angles.LookRotation(way, Vector3.UnitY),
            VisualOrientationType.AbilityDirectionFlipped => Angles.LookRotation(-way, Vector3.UnitY),
            _ => source.Rotation,
        };
        config.VisualEffect.Copy(place, rotation).SetupVFX();
    }
}
