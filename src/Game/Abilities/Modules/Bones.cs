using Engine.Objects;
using Talvik.Common.Objects;
using Talvik.Entities;

namespace Talvik.Abilities;

internal static class Bones
{
    /// <summary>None if no bone is named, or the entity's body lacks it.</summary>
    public static Transform? FindBone(this EntityComponentCache entity, SkeletonReference? bone) =>
        entity.GetCachedComponent<SkeletonReferences>()?.GetTransform(bone);
}
