using Engine.Loop;
using Talvik.Common.Streams;

namespace Talvik.Common.Tween;

/// <summary>Something that can be moved: a target that is played with parameters.</summary>
public abstract class TweenDefinitionDataBase
{
    private CancellationTokenSource? _tweenCancellationTokenSource;

    public abstract ITweenTarget? TweenTarget { get; }

    public IInterpolator? GetInterpolator() => TweenTarget?.GetInterpolator();

    /// <summary>Moves the target without anybody waiting for it. An earlier move of this kind ends.</summary>
    public void Play(TweenParameters parameters, Action<IInterpolator, bool>? onInterpolatorRegister = null)
    {
        PlayTask(parameters, ThreadingUtils.Restart(ref _tweenCancellationTokenSource), onInterpolatorRegister).Detach();
    }

    /// <param name="onInterpolatorRegister">
    /// Called with true at the start, and with false at an end that was neither cancelled nor a failure.
    /// </param>
    public async Task PlayTask(TweenParameters parameters, CancellationToken cancellationToken,
        Action<IInterpolator, bool>? onInterpolatorRegister = null)
    {
        if (GetInterpolator() is not { } interpolator) return;
        onInterpolatorRegister?.Invoke(interpolator, true);
        await TweenUtils.TweenTask(parameters, interpolator.Interpolate, interpolator.CheckValid, cancellationToken);
        onInterpolatorRegister?.Invoke(interpolator, false);
    }
}
