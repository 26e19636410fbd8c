using Engine.Content;
using Engine.Objects;
using Talvik.Common.Data;
using Talvik.Common.Objects;

namespace Talvik.Common.Tween.TweenTargets;

/// <summary>How an object is turned in its parent, by the shortest way.</summary>
public sealed class LocalRotationTweenTarget : ITweenTarget
{
    [Authored] private Transform? _transform;

    /// <summary>In degrees about x, y and z.</summary>
    [Authored] private Vector3 _targetValue;

    /// <summary>The target is a further turn, from where it starts.</summary>
    [Authored] private bool _relative = true;

    /// <summary>Turns at an even pace.</summary>
    [Authored] private bool _slerp = true;

    /// <summary>Where it starts, in degrees; without it, from where it is.</summary>
    [Authored] private SerializedOptional<Vector3> _initialValue;

    public IInterpolator? GetInterpolator()
    {
        if (EngineObjectUtils.IsNull(_transform)) return null;
        Quaternion? start = _initialValue.HasValue ? Angles.ToRotation(_initialValue.Value) : null;
        return RotationTweenTarget.Create(_transform, Angles.ToRotation(_targetValue), local: true, _relative, _slerp, start);
    }
}
