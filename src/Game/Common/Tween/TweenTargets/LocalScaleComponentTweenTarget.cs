using Engine.Content;
using Engine.Objects;
using Talvik.Common.Maths;

namespace Talvik.Common.Tween;

/// <summary>How large an object is along one axis. Others may change the other axes meanwhile.</summary>
public sealed class LocalScaleComponentTweenTarget() : TransformTweenTarget<float>(MathUtils.Lerp)
{
    [Authored(Required = true)] private Axis _axis;

    protected override float Read(Transform transform) => transform.LocalScale.GetComponent(_axis);
    protected override void Write(Transform transform, float value) =>
        transform.LocalScale = transform.LocalScale.WithComponent(value, _axis);
    protected override float Combine(float start, float target) => start * target;
}
