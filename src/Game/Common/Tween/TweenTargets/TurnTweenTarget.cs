using Engine.Content;
using Engine.Objects;
using Talvik.Common.Objects;

namespace Talvik.Common.Tween;

/// <summary>Turns an object by the shortest way. Whole turns are for `RotationComponentTweenTarget`.</summary>
public abstract class TurnTweenTarget : ITweenTarget
{
    [Authored] private Transform? _transform;

    /// <summary>The target is a rotation added to the one at the start.</summary>
    [Authored] private bool _relative = true;

    /// <summary>Turns at an even pace.</summary>
    [Authored] private bool _slerp = true;

    public IInterpolator? GetInterpolator()
    {
        if (EngineObjectUtils.IsNull(_transform)) return null;
        var transform = _transform;
        var now = IsLocal ? transform.LocalRotation : transform.Rotation;
        var start = GetStart(transform) ?? now;
        return Interpolator.Create(now, start, _relative ? start * GetTarget() : GetTarget(), transform.Exists,
            rotation => Write(transform, rotation), _slerp ? Slerp : Lerp);
    }

    /// <summary>Whether rotations are in the parent's space instead of the world's.</summary>
    private protected virtual bool IsLocal => true;

    protected abstract Quaternion GetTarget();

    /// <summary>None to start from where it is.</summary>
    protected abstract Quaternion? GetStart(Transform transform);

    private static Quaternion Slerp(Quaternion from, Quaternion to, float fraction) =>
        Quaternion.Slerp(from, to, Math.Clamp(fraction, 0, 1));
    private static Quaternion Lerp(Quaternion from, Quaternion to, float fraction) => Quaternion.Lerp(from, to, Math.Clamp(fraction, 0, 1));

    private void Write(Transform transform, Quaternion rotation)
    {
        if (IsLocal) transform.LocalRotation = rotation;
        else transform.Rotation = rotation;
    }
}
