using Engine.Diagnostics;
using Engine.Loop;
using R3;

namespace Engine.Streams;

/// <summary>Ties the streams library to the game's frames and clocks. Its timers run on scaled game time unless told otherwise.</summary>
public static class StreamTime
{
    /// <summary>For timers that go on while the game stands still: menus, fades, dialogues.</summary>
    public static TimeProvider Real { get; } = new CurrentTimers(static loop => loop.Streams.Real);

    /// <summary>Serves streams that are put off by frames, behind everything else that moves in a frame.</summary>
    public static FrameProvider Delays { get; } = new CurrentFrames(static loop => loop.Streams.Delays);

    static StreamTime()
    {
        ObservableSystem.DefaultTimeProvider = new CurrentTimers(static loop => loop.Streams.Scaled);
        ObservableSystem.DefaultFrameProvider = new CurrentFrames(static loop => loop.Streams.Frames);
        ObservableSystem.RegisterUnhandledExceptionHandler(exception => Log.Exception(exception));
    }

    internal sealed record Providers(TimeProvider Scaled, FrameProvider Frames, TimeProvider Real, FrameProvider Delays);

    internal static Providers Connect(GameLoop loop) => new(new LoopTimers(loop, scaled: true), new LoopFrames(loop, FramePhase.Streams),
        new LoopTimers(loop, scaled: false), new LoopFrames(loop, FramePhase.Delays));
}
