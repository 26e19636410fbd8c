using Engine.Diagnostics;
using Engine.Loop;
using Engine.Objects;

namespace Engine.Streams;

/// <summary>
/// Timers that fire inside the frame, on game time or on real time. One of delay 0 fires at the next timer step, never inside the call.
/// </summary>
internal sealed class LoopTimers : TimeProvider
{
    private readonly GameLoop _loop;
    private readonly bool _scaled;
    private readonly List<LoopTimer> _timers = [];

    public LoopTimers(GameLoop loop, bool scaled)
    {
        _loop = loop;
        _scaled = scaled;
        loop.On(FramePhase.Timers, Run);
    }

    public override long TimestampFrequency => TimeSpan.TicksPerSecond;

    private TimeSpan Now => TimeSpan.FromSeconds(_scaled ? _loop.Clock.Seconds : _loop.Clock.RealSeconds);

    public override DateTimeOffset GetUtcNow() => new(_loop.Clock.UtcNow, TimeSpan.Zero);

    public override long GetTimestamp() => Now.Ticks;

    public override ITimer CreateTimer(TimerCallback callback, object? state, TimeSpan dueTime, TimeSpan period)
    {
        var timer = new LoopTimer(this, callback, state);
        timer.Change(dueTime, period);
        return timer;
    }

    private void Run()
    {
        int count = _timers.Count; // a timer made meanwhile has to wait for the next frame
        for (int i = 0; i < count; i++) _timers[i].FireDue();
        _timers.RemoveAll(static timer => timer.Due == null);
    }

    private sealed class LoopTimer(LoopTimers owner, TimerCallback callback, object? state) : ITimer
    {
        private TimeSpan _period;
        private bool _isSetAnew;

        /// <summary>Null when it is over or stopped.</summary>
        public TimeSpan? Due { get; private set; }

        public bool Change(TimeSpan dueTime, TimeSpan period)
        {
            _period = period;
            _isSetAnew = true;
            Due = dueTime == Timeout.InfiniteTimeSpan ? null : owner.Now + dueTime;
            if (Due != null && owner._timers.PlaceOf(this) < 0) owner._timers.Add(this);
            return true;
        }

        /// <summary>Once for every period that has passed. One that sets itself anew in its call has to wait for the next frame.</summary>
        public void FireDue()
        {
            _isSetAnew = false;
            while (Due <= owner.Now && !_isSetAnew) Fire();
        }

        private void Fire()
        {
            bool repeats = _period > TimeSpan.Zero && _period != Timeout.InfiniteTimeSpan;
            Due = repeats ? Due + _period : null;
            try
            {
                callback(state);
            }
            catch (Exception exception)
            {
                Log.Exception(exception);
            }
        }

        public void Dispose() => Due = null;

        public ValueTask DisposeAsync()
        {
            Dispose();
            return ValueTask.CompletedTask;
        }
    }
}
