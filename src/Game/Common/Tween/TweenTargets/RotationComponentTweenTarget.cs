using Engine.Content;
using Engine.Objects;
using Talvik.Common.Data;
using Talvik.Common.Maths;
using Talvik.Common.Objects;

namespace Talvik.Common.Tween;

/// <summary>Turns an object about one axis by an angle, also by several whole turns.</summary>
public sealed class RotationComponentTweenTarget : ITweenTarget
{
    [Authored] private Transform? _transform;

    /// <summary>The end angle, in degrees.</summary>
    [Authored] private float _targetValue;

    /// <summary>Uses the parent's space instead of the world's.</summary>
    [Authored] private bool _local = true;

    /// <summary>The target is the angle to turn by, not the angle to end at.</summary>
    [Authored] private bool _relative = true;
    [Authored(Required = true)] private Axis _axis;

    /// <summary>The degrees from which the way to a fixed end is counted; without it, those at the start.</summary>
    [Authored] private SerializedOptional<float> _initialValue;

    public IInterpolator? GetInterpolator()
    {
        if (EngineObjectUtils.IsNull(_transform)) return null;
        var transform = _transform;
        var now = _local ? transform.LocalRotation : transform.Rotation;
        var axis = _axis.GetAxis3();
        float angle = (float?)_initialValue ?? Angles.FromRotation(now).GetComponent(_axis);
        return Interpolator.Create(() => Write(now), 0, _relative ? _targetValue : _targetValue - angle, transform.Exists,
            degrees => Write(now * Quaternion.CreateFromAxisAngle(axis, degrees * MathUtils.Degrees2Radians)), MathUtils.Lerp);

        void Write(Quaternion rotation)
        {
            if (_local) transform.LocalRotation = rotation;
            else transform.Rotation = rotation;
        }
    }
}
