using Engine.Loop;
using Engine.Streams;
using R3;

namespace Talvik.StatusEffects;

/// <summary>A status effect that runs on somebody.</summary>
public sealed class StatusEffectInstance(StatusEffect statusEffect, float duration, object? source) : IDisposable
{
    private readonly CurrentValue<float> _durationLeft = new(duration);
    private Action? _completeCallback;
    private IDisposable? _countdown;

    public StatusEffect StatusEffect => statusEffect;

    /// <summary>What applied the effect, compared by identity.</summary>
    public object? Source => source;

    /// <summary>Seconds left; below 0 the effect runs until it is removed.</summary>
    public float DurationLeft => _durationLeft.Value;

    /// <summary>Seconds since it began, if it ends by itself.</summary>
    public float Age => duration - DurationLeft;

    /// <summary>1 at the start, 0 at the end.</summary>
    public float PartLeft => DurationLeft / duration;

    public Observable<float> ObserveDurationPercentLeft() => _durationLeft.Select(_ => PartLeft);

    /// <param name="completeCallback">Called at the end, whether it comes by itself or not.</param>
    public void Start(Action? completeCallback)
    {
        _completeCallback = completeCallback;
        Dispose();
        if (DurationLeft >= 0) _countdown = Observable.EveryUpdate().Subscribe(_ => CountDown());
    }

    public void Cancel()
    {
        _completeCallback?.Invoke();
        Dispose();
    }

    /// <summary>Stops the countdown without calling the completion callback.</summary>
    public void Dispose()
    {
        _countdown?.Dispose();
        _countdown = null;
    }

    private void CountDown()
    {
        _durationLeft.Value = MathF.Max(0, DurationLeft - GameTime.Delta);
        if (DurationLeft <= 0) Cancel();
    }
}
