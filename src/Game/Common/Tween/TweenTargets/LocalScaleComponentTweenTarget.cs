using Engine.Content;
using Engine.Objects;
using Talvik.Common.Data;
using Talvik.Common.Maths;
using Talvik.Common.Objects;

namespace Talvik.Common.Tween.TweenTargets;

/// <summary>How large an object is along one axis. Others may change the other axes meanwhile.</summary>
public sealed class LocalScaleComponentTweenTarget : ITweenTarget
{
    [Authored] private Transform? _transform;
    [Authored] private float _targetValue;
    [Authored] private Axis _axis;

    /// <summary>The target multiplies the size at the start.</summary>
    [Authored] private bool _relative = true;

    /// <summary>Where it starts; without it, from where it is.</summary>
    [Authored] private SerializedOptional<float> _initialValue;

    public IInterpolator? GetInterpolator()
    {
        if (EngineObjectUtils.IsNull(_transform)) return null;
        var transform = _transform;
        float now = transform.LocalScale.GetComponent(_axis), start = (float?)_initialValue ?? now;
        return Interpolator.Create(now, start, _relative ? start * _targetValue : _targetValue, transform.Exists,
            value => transform.LocalScale = transform.LocalScale.WithComponent(value, _axis), MathUtils.Lerp);
    }
}
