using Engine.Content;
using Engine.Objects;
using Talvik.Common.Data;
using Talvik.Common.Objects;

namespace Talvik.Common.Tween.TweenTargets;

/// <summary>How an object is turned, by the shortest way. Whole turns are for `RotationComponentTweenTarget`.</summary>
public sealed class RotationTweenTarget : ITweenTarget
{
    [Authored] private Transform? _transform;

    /// <summary>In degrees about x, y and z.</summary>
    [Authored] private Vector3 _targetValue;

    /// <summary>In its parent, not in the world.</summary>
    [Authored] private bool _local = true;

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
        return Create(_transform, Angles.ToRotation(_targetValue), _local, _relative, _slerp, start);
    }

    internal static IInterpolator Create(Transform transform, Quaternion target, bool local, bool relative, bool slerp, Quaternion? initialValue)
    {
        var space = new RotationSpace(transform, local);
        var now = space.Read();
        var start = initialValue ?? now;
        return Interpolator.Create(now, start, relative ? start * target : target, transform.Exists, space.Write, slerp ? Slerp : Lerp);
    }

    private static Quaternion Slerp(Quaternion from, Quaternion to, float fraction) => Quaternion.Slerp(from, to, Math.Clamp(fraction, 0, 1));
    private static Quaternion Lerp(Quaternion from, Quaternion to, float fraction) => Quaternion.Lerp(from, to, Math.Clamp(fraction, 0, 1));
}
