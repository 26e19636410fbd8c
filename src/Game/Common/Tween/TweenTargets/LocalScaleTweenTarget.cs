/*
 * Animates all three scale axes together; a relative target multiplies the start axis by axis, so
 * 2 with factor 1.5 ends at 3, and 0 stays 0.
 */
using Engine.Objects;
using Talvik.Common.Maths;

namespace Talvik.Common.Tween;

/// <summary>How large an object is.</summary>
public sealed class LocalScaleTweenTarget() : TransformTweenTarget<Vector3>(VectorUtils.Lerp)
{
    protected override Vector3 Read(Transform transform) => transform.LocalScale;
    protected override void Write(Transform transform, Vector3 scale) => transform.LocalScale = scale;
    protected override Vector3 Combine(Vector3 start, Vector3 target) => start * target;
}
