using Engine.Content;
using Engine.Objects;
using Talvik.Common.Data;
using Talvik.Common.Maths;
using Talvik.Common.Objects;

namespace Talvik.Common.Tween.TweenTargets;

/// <summary>Turns an object in its parent about one axis, by the shortest way.</summary>
public sealed class LocalRotationComponentTweenTarget : ITweenTarget
{
    [Authored] private Transform? _transform;

    /// <summary>In degrees.</summary>
    [Authored] private float _targetValue;

    /// <summary>The target is a further turn, from where it starts.</summary>
    [Authored] private bool _relative = true;
    [Authored] private Axis _axis;

    /// <summary>Turns at an even pace.</summary>
    [Authored] private bool _slerp = true;

    /// <summary>The degrees about the axis at the start; without it, from where it is.</summary>
    [Authored] private SerializedOptional<float> _initialValue;

    public IInterpolator? GetInterpolator()
    {
        if (EngineObjectUtils.IsNull(_transform)) return null;
        Quaternion? start = _initialValue.HasValue ? Angles.ToRotation(_transform.LocalEulerAngles.WithComponent(_initialValue.Value, _axis)) : null;
        return RotationTweenTarget.Create(_transform, Angles.ToRotation(_axis.GetAxis3() * _targetValue), local: true, _relative, _slerp, start);
    }
}
