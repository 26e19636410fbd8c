using Engine.Content;
using Engine.Objects;
using Talvik.Common.Data;
using Talvik.Common.Maths;
using Talvik.Common.Objects;

namespace Talvik.Common.Tween.TweenTargets;

/// <summary>Where an object is.</summary>
public sealed class PositionTweenTarget : ITweenTarget
{
    [Authored] private Transform? _transform;
    [Authored] private Vector3 _targetValue;

    /// <summary>In its parent, not in the world.</summary>
    [Authored] private bool _local = true;

    /// <summary>Interface moves from its anchors, so that it keeps to its edge on every screen.</summary>
    [Authored] private bool _useAnchoredPosition = true;

    /// <summary>The target counts from where it starts.</summary>
    [Authored] private bool _relative = true;

    /// <summary>Where it starts; without it, from where it is.</summary>
    [Authored] private SerializedOptional<Vector3> _initialValue;

    public IInterpolator? GetInterpolator() => Create(_transform, _targetValue, _local, _useAnchoredPosition, _relative, _initialValue);

    internal static IInterpolator? Create(Transform? transform, Vector3 target, bool local, bool anchored, bool relative, Vector3? initialValue)
    {
        if (EngineObjectUtils.IsNull(transform)) return null;
        var space = new PositionSpace(transform, local, anchored);
        var now = space.Read();
        var start = initialValue ?? now;
        return Interpolator.Create(now, start, relative ? start + target : target, transform.Exists, space.Write, VectorUtils.Lerp);
    }
}
