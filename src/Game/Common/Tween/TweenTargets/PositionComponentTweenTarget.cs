using Engine.Content;
using Engine.Objects;
using Talvik.Common.Data;
using Talvik.Common.Maths;
using Talvik.Common.Objects;

namespace Talvik.Common.Tween.TweenTargets;

/// <summary>Where an object is on one axis. Others may move it on the other axes meanwhile.</summary>
public sealed class PositionComponentTweenTarget : ITweenTarget
{
    [Authored] private Transform? _transform;
    [Authored] private float _targetValue;
    [Authored] private Axis _axis;

    /// <summary>Interface moves from its anchors, so that it keeps to its edge on every screen.</summary>
    [Authored] private bool _useAnchoredPosition = true;

    /// <summary>In its parent, not in the world.</summary>
    [Authored] private bool _local = true;

    /// <summary>The target counts from where it starts.</summary>
    [Authored] private bool _relative = true;

    /// <summary>Where it starts; without it, from where it is.</summary>
    [Authored] private SerializedOptional<float> _initialValue;

    public IInterpolator? GetInterpolator() => Create(_transform, _targetValue, _axis, _useAnchoredPosition, _local, _relative, _initialValue);

    internal static IInterpolator? Create(Transform? transform, float target, Axis axis, bool anchored, bool local, bool relative, float? initialValue)
    {
        if (EngineObjectUtils.IsNull(transform)) return null;
        var space = new PositionSpace(transform, local, anchored);
        float now = space.Read().GetComponent(axis), start = initialValue ?? now;
        return Interpolator.Create(now, start, relative ? start + target : target, transform.Exists,
            value => space.Write(space.Read().WithComponent(value, axis)), MathUtils.Lerp);
    }
}
