using Engine.Content;
using Engine.Objects;
using Talvik.Common.Data;
using Talvik.Common.Maths;

namespace Talvik.Common.Tween;

/// <summary>Turns an object in its parent about one axis.</summary>
public sealed class LocalRotationComponentTweenTarget : TurnTweenTarget
{
    /// <summary>The end angle, in degrees.</summary>
    [Authored] private float _targetValue;
    [Authored(Required = true)] private Axis _axis;

    /// <summary>The start angle about the axis, in degrees. Left out, it is the present angle.</summary>
    [Authored] private SerializedOptional<float> _initialValue;

    protected override Quaternion GetTarget() => Angles.ToRotation(_axis.GetAxis3() * _targetValue);

    protected override Quaternion? GetStart(Transform transform) =>
        _initialValue.HasValue ? Angles.ToRotation(transform.LocalEulerAngles.WithComponent(_initialValue.Value, _axis)) : null;
}
