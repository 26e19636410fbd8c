using Engine.Content;
using Talvik.Common.Data;
using Talvik.Common.Objects;

namespace Talvik.Common.Tween;

/// <summary>Moves one property of something in the scene.</summary>
/// <param name="lerp">Mixes two values, and never leaves the range between them.</param>
public abstract class PropertyTweenTarget<TObject, T>(Func<T, T, float, T> lerp) : ITweenTarget where TObject : class where T : struct
{
    /// <summary>The end value.</summary>
    [Authored] private protected T _targetValue;

    /// <summary>The start value. Left out, it is the property's present value.</summary>
    [Authored] private protected SerializedOptional<T> _initialValue;

    public IInterpolator? GetInterpolator()
    {
        if (EngineObjectUtils.IsNull(Target)) return null;
        var target = Target;
        var now = Read(target);
        var start = GetStart(now);
        return Interpolator.Create(now, start, GetEnd(start), target.Exists, value => Write(target, value), lerp);
    }

    protected abstract TObject? Target { get; }
    protected abstract T Read(TObject target);
    protected abstract void Write(TObject target, T value);
    protected virtual T GetStart(T now) => (T?)_initialValue ?? now;
    protected virtual T GetEnd(T start) => _targetValue;
}
