using Engine.Loop;
using R3;

namespace Engine.Streams;

/// <summary>The timers of the game that runs on the calling thread.</summary>
internal sealed class CurrentTimers(Func<GameLoop, TimeProvider> choose) : TimeProvider
{
    private TimeProvider Own => choose(GameLoop.Current);

    public override long TimestampFrequency => TimeSpan.TicksPerSecond;
    public override DateTimeOffset GetUtcNow() => Own.GetUtcNow();
    public override long GetTimestamp() => Own.GetTimestamp();
    public override ITimer CreateTimer(TimerCallback callback, object? state, TimeSpan dueTime, TimeSpan period) =>
        Own.CreateTimer(callback, state, dueTime, period);
}

/// <summary>The frames of the game that runs on the calling thread.</summary>
internal sealed class CurrentFrames(Func<GameLoop, FrameProvider> choose) : FrameProvider
{
    public override long GetFrameCount() => choose(GameLoop.Current).GetFrameCount();
    public override void Register(IFrameRunnerWorkItem callback) => choose(GameLoop.Current).Register(callback);
}
