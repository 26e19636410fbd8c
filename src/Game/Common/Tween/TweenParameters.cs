using Engine.Content;
using Engine.Values;

namespace Talvik.Common.Tween;

/// <summary>How a value moves: its curve, its time, how often and by which clock. Shared by reference, so nothing changes it.</summary>
public sealed class TweenParameters
{
    public const int LoopsInfinitely = -1;

    /// <summary>The easing curve from start to end.</summary>
    [Authored] private TweenCurve _curve = TweenCurve.Linear;

    /// <summary>Which end of the curve is eased. Linear and custom curves ignore it.</summary>
    [Authored] private EaseEnd _easeEnd = EaseEnd.In;

    /// <summary>The drawn curve, from time 0 to 1.</summary>
    [Authored] private Curve? _customCurve = Engine.Values.Curve.Line;

    /// <summary>Runs from the curve's end to its start.</summary>
    [Authored] private bool _reverseCurve;

    /// <summary>Seconds of one pass.</summary>
    [Authored] private float _duration = 1;

    /// <summary>Seconds before the first pass.</summary>
    [Authored] private float _delay;

    /// <summary>The number of passes; -1 for ever.</summary>
    [Authored, LoopField] private int _loops = 1;

    /// <summary>Every second pass runs backwards.</summary>
    [Authored] private bool _pingPongLoop;

    /// <summary>Uses game time, which stands still during a pause, instead of real time.</summary>
    [Authored] private bool _useScaledTime;

    public TweenParameters()
    {
    }

    public TweenParameters(TweenCurve curve, EaseEnd easeEnd, float duration, float delay, bool reverseCurve = false, int loops = 1,
        bool pingPongLoop = false, Curve? customCurve = null, bool useScaledTime = true)
    {
        _curve = curve;
        _easeEnd = easeEnd;
        _customCurve = customCurve;
        _reverseCurve = reverseCurve;
        _duration = duration;
        _delay = delay;
        _loops = loops;
        _pingPongLoop = pingPongLoop;
        _useScaledTime = useScaledTime;
    }

    public TweenParameters(TweenParameters copy)
        : this(copy._curve, copy._easeEnd, copy._duration, copy._delay, copy._reverseCurve, copy._loops,
        copy._pingPongLoop, copy._customCurve, copy._useScaledTime)
    {
    }

    public TweenCurve Curve => _curve;
    public EaseEnd EaseEnd => _easeEnd;
    public Curve? CustomCurve => _customCurve;
    public bool ReverseCurve => _reverseCurve;
    public float Duration => _duration;
    public float Delay => _delay;
    public int Loops => _loops == 0 ? 1 : _loops;
    public bool PingPongLoop => _pingPongLoop && IsLooping;
    public bool UseScaledTime => _useScaledTime;

    public bool IsLooping => IsLoopingValue(_loops);

    /// <summary>Seconds of all passes, without the delay.</summary>
    public float TotalDuration => _loops == LoopsInfinitely ? float.MaxValue : Duration * Loops;

    public static bool IsLoopingValue(int loops) => loops is LoopsInfinitely or > 1;

    public TweenParameters WithDuration(float newDuration) => new(this) { _duration = newDuration };
    public TweenParameters WithDelay(float newDelay) => new(this) { _delay = newDelay };

    /// <summary>Marks the number of passes for whoever shows the field to authors.</summary>
    [AttributeUsage(AttributeTargets.Field)]
    public sealed class LoopFieldAttribute : Attribute;
}
