using Engine.Loop;

namespace Talvik.Abilities;

/// <summary>Counts seconds down, one frame at a time.</summary>
public sealed class Timer
{
    private float _timeRemaining;
    private float _duration;
    private bool _running;

    public Timer()
    {
    }

    public Timer(float duration) => StartTimer(duration);

    public bool IsDone => Progress >= 1;

    /// <summary>From 0 to 1. A timer without a duration has always ended.</summary>
    public float Progress => _duration <= 0 ? 1 : Math.Clamp(ProgressSeconds / _duration, 0, 1);
    public float ProgressSeconds => _duration - _timeRemaining;
    public float RemainingSeconds => _timeRemaining;

    /// <summary>Started and not cleared since, even when it has ended.</summary>
    public bool IsRunning => _running;

    public void StartTimer(float duration)
    {
        _timeRemaining = _duration = duration;
        _running = true;
    }

    public void Clear()
    {
        _timeRemaining = _duration = 0;
        _running = false;
    }

    /// <summary>One frame of game time.</summary>
    public void Update(float speedMultiplier)
    {
        if (_timeRemaining > 0) Skip(GameTime.Delta * speedMultiplier);
    }

    public void Skip(float seconds)
    {
        if (_timeRemaining > 0) _timeRemaining = Math.Max(0, _timeRemaining - seconds);
    }
}
