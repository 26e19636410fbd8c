/*
 * Animates all three coordinates together; a relative target is added to the start, and access
 * through `ReadPlace` and `WritePlace` lets a subclass switch to world space.
 */
using Engine.Objects;
using Talvik.Common.Maths;

namespace Talvik.Common.Tween;

/// <summary>Where an object is in its parent.</summary>
public class LocalPositionTweenTarget() : PlaceTweenTarget<Vector3>(VectorUtils.Lerp)
{
    protected override Vector3 Read(Transform transform) => ReadPlace(transform);
    protected override void Write(Transform transform, Vector3 place) => WritePlace(transform, place);
    protected override Vector3 Combine(Vector3 start, Vector3 target) => start + target;
}
