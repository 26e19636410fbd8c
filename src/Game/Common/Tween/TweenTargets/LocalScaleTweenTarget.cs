using Engine.Content;
using Engine.Objects;
using Talvik.Common.Data;
using Talvik.Common.Maths;
using Talvik.Common.Objects;

namespace Talvik.Common.Tween.TweenTargets;

/// <summary>How large an object is.</summary>
public sealed class LocalScaleTweenTarget : ITweenTarget
{
    [Authored] private Transform? _transform;
    [Authored] private Vector3 _targetValue;

    /// <summary>The target multiplies the size at the start.</summary>
    [Authored] private bool _relative = true;

    /// <summary>Where it starts; without it, from where it is.</summary>
    [Authored] private SerializedOptional<Vector3> _initialValue;

    public IInterpolator? GetInterpolator()
    {
        if (EngineObjectUtils.IsNull(_transform)) return null;
        var transform = _transform;
        var now = transform.LocalScale;
        var start = (Vector3?)_initialValue ?? now;
        return Interpolator.Create(now, start, _relative ? start * _targetValue : _targetValue, transform.Exists, scale => transform.LocalScale = scale, VectorUtils.Lerp);
    }
}
