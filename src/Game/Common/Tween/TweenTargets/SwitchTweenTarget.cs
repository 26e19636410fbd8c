using Talvik.Common.Objects;

namespace Talvik.Common.Tween;

/// <summary>Writes false in the first half of a tween and true in the second.</summary>
public abstract class SwitchTweenTarget<TObject> : ITweenTarget where TObject : class
{
    private const float Threshold = 0.5f;

    public IInterpolator? GetInterpolator()
    {
        if (EngineObjectUtils.IsNull(Target)) return null;
        var target = Target;
        return Interpolator.Create(Read(target), false, true, target.Exists, on => Write(target, on),
            static (_, _, fraction) => fraction > Threshold);
    }

    protected abstract TObject? Target { get; }
    protected abstract bool Read(TObject target);
    protected abstract void Write(TObject target, bool on);
}
