/*
 * Finds the bone for an attach point by searching the authored pairs in order, and gives null for
 * a null reference as well as for one without a pair.
 */
using Engine.Content;
using Engine.Objects;

namespace Talvik.Entities;

/// <summary>Maps attach points to the bones of this body.</summary>
public sealed class SkeletonReferences : Behaviour
{
    [Authored] private SkeletonTransformPair[] _skeletonReferences = [];

    public Transform? GetTransform(SkeletonReference? reference)
    {
        if (reference == null) return null;
        // The first match wins, so a second pair with the same reference has no effect.
        foreach (ref readonly var pair in _skeletonReferences.AsSpan())
            if (pair.Reference == reference) return pair.Bone;
        return null;
    }
}

public struct SkeletonTransformPair
{
    [Authored(Required = true)] public SkeletonReference Reference;
    [Authored(Required = true)] public Transform Bone;
}
