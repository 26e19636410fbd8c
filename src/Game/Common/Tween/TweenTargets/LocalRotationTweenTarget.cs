using Engine.Content;
using Engine.Objects;
using Talvik.Common.Data;

namespace Talvik.Common.Tween;

/// <summary>How an object is turned in its parent.</summary>
public class LocalRotationTweenTarget : TurnTweenTarget
{
    /// <summary>The end rotation, in degrees about x, y and z.</summary>
    [Authored] private Vector3 _targetValue;

    /// <summary>The start rotation, in degrees. Left out, it is the present rotation.</summary>
    [Authored] private SerializedOptional<Vector3> _initialValue;

    protected override Quaternion GetTarget() => Angles.ToRotation(_targetValue);
    protected override Quaternion? GetStart(Transform transform) => _initialValue.HasValue ? Angles.ToRotation(_initialValue.Value) : null;
}
