using Engine.Content;
using Engine.Objects;

namespace Talvik.Common.Tween;

/// <summary>Animates the position or scale of a transform.</summary>
public abstract class TransformTweenTarget<T>(Func<T, T, float, T> lerp) : PropertyTweenTarget<Transform, T>(lerp) where T : struct
{
    [Authored] private Transform? _transform;

    /// <summary>The target is relative to the start: an offset for positions, a factor for sizes.</summary>
    [Authored] private bool _relative = true;

    protected sealed override Transform? Target => _transform;
    protected sealed override T GetEnd(T start) => _relative ? Combine(start, _targetValue) : _targetValue;
    protected abstract T Combine(T start, T target);
}
