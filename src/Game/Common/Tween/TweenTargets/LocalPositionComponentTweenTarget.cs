using Engine.Content;
using Engine.Objects;
using Talvik.Common.Maths;

namespace Talvik.Common.Tween;

/// <summary>Where an object is in its parent, on one axis. Others may move it on the other axes meanwhile.</summary>
public class LocalPositionComponentTweenTarget() : PlaceTweenTarget<float>(MathUtils.Lerp)
{
    [Authored(Required = true)] private Axis _axis;

    protected override float Read(Transform transform) => ReadPlace(transform).GetComponent(_axis);
    protected override void Write(Transform transform, float value) =>
        WritePlace(transform, ReadPlace(transform).WithComponent(value, _axis));
    protected override float Combine(float start, float target) => start + target;
}
