using System.Collections;
using Engine.Loop;
using Engine.Objects;
using Talvik.Common.Maths;

namespace Talvik.Common.Tween;

/// <summary>
/// Moves values over time, as a task or as steps of a behaviour. The first value is given inside the call unless there is a delay,
/// the last one is exactly the end, and a cancelled movement leaves its last value.
/// </summary>
public static class TweenUtils
{
    private static readonly Dictionary<TweenCurve, Family> Families = new()
    {
        [TweenCurve.Linear] = new(TweenCurves.Linear.EaseIn, TweenCurves.Linear.EaseOut, TweenCurves.Linear.EaseInOut),
        [TweenCurve.Sine] = new(TweenCurves.Sine.EaseIn, TweenCurves.Sine.EaseOut, TweenCurves.Sine.EaseInOut),
        [TweenCurve.Cubic] = new(TweenCurves.Cubic.EaseIn, TweenCurves.Cubic.EaseOut, TweenCurves.Cubic.EaseInOut),
        [TweenCurve.Quadratic] = new(TweenCurves.Quadratic.EaseIn, TweenCurves.Quadratic.EaseOut, TweenCurves.Quadratic.EaseInOut),
        [TweenCurve.Quartic] = new(TweenCurves.Quartic.EaseIn, TweenCurves.Quartic.EaseOut, TweenCurves.Quartic.EaseInOut),
        [TweenCurve.Quintic] = new(TweenCurves.Quintic.EaseIn, TweenCurves.Quintic.EaseOut, TweenCurves.Quintic.EaseInOut),
        [TweenCurve.Exponential] = new(TweenCurves.Exponential.EaseIn, TweenCurves.Exponential.EaseOut, TweenCurves.Exponential.EaseInOut),
        [TweenCurve.Circular] = new(TweenCurves.Circular.EaseIn, TweenCurves.Circular.EaseOut, TweenCurves.Circular.EaseInOut),
        [TweenCurve.Back] = new(TweenCurves.Back.EaseIn, TweenCurves.Back.EaseOut, TweenCurves.Back.EaseInOut),
        [TweenCurve.Elastic] = new(TweenCurves.Elastic.EaseIn, TweenCurves.Elastic.EaseOut, TweenCurves.Elastic.EaseInOut),
        [TweenCurve.Bounce] = new(TweenCurves.Bounce.EaseIn, TweenCurves.Bounce.EaseOut, TweenCurves.Bounce.EaseInOut),
    };

    /// <summary>How far along the value is when the first pass began this long ago.</summary>
    public static float EvaluateCurve(TweenParameters parameters, float time)
    {
        float duration = parameters.Duration;
        bool isAtEnd = parameters.Loops > 0 && time == parameters.TotalDuration; // dividing could land just beyond the last pass
        float passes = duration == 0 ? 1 : isAtEnd ? parameters.Loops : time / duration;
        int pass = float.IsPositiveInfinity(passes) ? int.MinValue : (int)MathF.Floor(passes); // beyond all numbers counts as even
        float fraction = MathF.Min(passes - pass, 1);
        if (fraction == 0 && pass >= 1) // a full pass is the end of that one, not the start of the next
        {
            fraction = 1;
            pass--;
        }
        bool backwards = duration != 0 && parameters.PingPongLoop && pass % 2 != 0;
        if (backwards != parameters.ReverseCurve) fraction = 1 - fraction;
        return Ease(parameters, fraction);
    }

    public static void EvaluateAtTime(TweenParameters parameters, Action<float> action, float timer) =>
        action(EvaluateCurve(parameters, timer));

    public static float GetDeltaTime(TweenParameters parameters) => parameters.UseScaledTime ? GameTime.Delta : GameTime.RealDelta;

    public static bool TweenLoopCondition(TweenParameters parameters, bool isInfiniteLoop, float timer) =>
        isInfiniteLoop || timer < parameters.TotalDuration;

    /// <summary>Where there is no time to move through, gives the end value at once.</summary>
    public static bool TweenCheckEarlyExit(TweenParameters parameters, Action<float> action, Func<bool>? checkValid,
        out bool isInfiniteLoop)
    {
        isInfiniteLoop = parameters.Loops == TweenParameters.LoopsInfinitely;
        if (isInfiniteLoop ? parameters.Duration != 0 : parameters.TotalDuration >= 0) return false;
        if (checkValid?.Invoke() != false) EvaluateAtTime(parameters, action, parameters.TotalDuration);
        return true;
    }

    /// <param name="action">Gets the fraction of the way, which some curves take beyond 0 and 1.</param>
    /// <param name="checkValid">Whether the target still exists.</param>
    public static async Task TweenTask(TweenParameters parameters, Action<float> action, Func<bool>? checkValid = null,
        CancellationToken cancellationToken = default)
    {
        if (parameters.Delay > 0) await Wait.Seconds(parameters.Delay, parameters.UseScaledTime, cancellationToken);
        if (TweenCheckEarlyExit(parameters, action, checkValid, out bool isInfiniteLoop)) return;
        for (float timer = 0; TweenLoopCondition(parameters, isInfiniteLoop, timer); timer += GetDeltaTime(parameters))
        {
            EvaluateAtTime(parameters, action, timer);
            await Wait.NextFrame(cancellationToken);
        }
        EvaluateAtTime(parameters, action, parameters.TotalDuration);
    }

    /// <summary>Never leaves the range between the two values.</summary>
    public static Task TweenTask(TweenParameters parameters, float a, float b, Action<float> action, Func<bool>? checkValid = null,
        CancellationToken cancellationToken = default) =>
        TweenTask(parameters, fraction => action(MathUtils.Lerp(a, b, fraction)), checkValid, cancellationToken);

    public static Task TweenTask(TweenParameters parameters, Vector3 a, Vector3 b, Action<Vector3> action, Func<bool>? checkValid = null,
        CancellationToken cancellationToken = default) =>
        TweenTask(parameters, fraction => action(VectorUtils.Lerp(a, b, fraction)), checkValid, cancellationToken);

    /// <summary>The same as steps for `Behaviour.Run`.</summary>
    public static IEnumerator Tween(TweenParameters parameters, Action<float> action, Func<bool>? checkValid = null)
    {
        if (parameters.Delay > 0) yield return new Pause(parameters.Delay, parameters.UseScaledTime);
        if (TweenCheckEarlyExit(parameters, action, checkValid, out bool isInfiniteLoop)) yield break;
        for (float timer = 0; TweenLoopCondition(parameters, isInfiniteLoop, timer); timer += GetDeltaTime(parameters))
        {
            EvaluateAtTime(parameters, action, timer);
            yield return null;
        }
        EvaluateAtTime(parameters, action, parameters.TotalDuration);
    }

    public static IEnumerator Tween(TweenParameters parameters, float a, float b, Action<float> action)
    {
        yield return Tween(parameters, fraction => action(MathUtils.Lerp(a, b, fraction)));
    }

    public static IEnumerator Tween(TweenParameters parameters, Vector3 a, Vector3 b, Action<Vector3> action)
    {
        yield return Tween(parameters, fraction => action(VectorUtils.Lerp(a, b, fraction)));
    }

    private static float Ease(TweenParameters parameters, float x)
    {
        var (curve, direction) = (parameters.Curve, parameters.EaseEnd);
        if (curve == TweenCurve.Custom) return parameters.CustomCurve?.At(x) ?? 0;
        if (!Families.TryGetValue(curve, out var family)) throw new ArgumentOutOfRangeException(nameof(curve), curve, null);
        return direction switch
        {
            EaseEnd.In => family.In(x),
            EaseEnd.Out => family.Out(x),
            EaseEnd.InOut => family.InOut(x),
            _ => throw new ArgumentOutOfRangeException(nameof(direction), direction, null),
        };
    }

    private sealed record Family(Func<float, float> In, Func<float, float> Out, Func<float, float> InOut);
}
