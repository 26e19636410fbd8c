using Engine.Diagnostics;
using Engine.Loop;
using R3;

namespace Engine.Streams;

/// <summary>
/// Ties the streams library, which knows no games, to the frames and clocks of the game that subscribes. Its timers run on scaled game
/// time unless told otherwise.
/// </summary>
public static class StreamTime
{
    /// <summary>For timers that go on while the game stands still: menus, fades, dialogues.</summary>
    public static TimeProvider Real { get; } = new PresentTimers(static game => game.RealTimers);

    /// <summary>Serves streams that are put off by frames, behind everything else that moves in a frame.</summary>
    public static FrameProvider Delays { get; } = new PresentFrames(static game => game.Delays);

    private static readonly TimeProvider Scaled = new PresentTimers(static game => game.Timers);
    private static readonly FrameProvider Frames = new PresentFrames(static game => game.Frames);

    /// <summary>Changes nothing after the first time.</summary>
    internal static void Connect()
    {
        ObservableSystem.DefaultTimeProvider = Scaled;
        ObservableSystem.DefaultFrameProvider = Frames;
        ObservableSystem.RegisterUnhandledExceptionHandler(static exception => Log.Exception(exception));
    }

    private sealed class PresentTimers(Func<GameLoop, LoopTimers> of) : TimeProvider
    {
        private LoopTimers Own => of(GameLoop.Current);

        public override long TimestampFrequency => TimeSpan.TicksPerSecond;
        public override DateTimeOffset GetUtcNow() => Own.GetUtcNow();
        public override long GetTimestamp() => Own.GetTimestamp();
        public override ITimer CreateTimer(TimerCallback callback, object? state, TimeSpan dueTime, TimeSpan period) =>
            Own.CreateTimer(callback, state, dueTime, period);
    }

    private sealed class PresentFrames(Func<GameLoop, LoopFrames> of) : FrameProvider
    {
        public override long GetFrameCount() => of(GameLoop.Current).GetFrameCount();
        public override void Register(IFrameRunnerWorkItem callback) => of(GameLoop.Current).Register(callback);
    }
}
