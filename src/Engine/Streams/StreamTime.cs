using Engine.Diagnostics;
using Engine.Loop;
using R3;

namespace Engine.Streams;

/// <summary>Ties the streams library to the game's frames and clocks. Its timers run on scaled game time unless told otherwise.</summary>
public static class StreamTime
{
    /// <summary>For timers that go on while the game stands still: menus, fades, dialogues.</summary>
    public static TimeProvider Real { get; private set; } = TimeProvider.System;

    /// <summary>Serves streams that are put off by frames, behind everything else that moves in a frame.</summary>
    public static FrameProvider Delays { get; private set; } = ObservableSystem.DefaultFrameProvider;

    internal static void Connect(GameLoop loop)
    {
        ObservableSystem.DefaultTimeProvider = new LoopTimers(loop, scaled: true);
        ObservableSystem.DefaultFrameProvider = new LoopFrames(loop, FramePhase.Streams);
        ObservableSystem.RegisterUnhandledExceptionHandler(exception => Log.Exception(exception));
        Real = new LoopTimers(loop, scaled: false);
        Delays = new LoopFrames(loop, FramePhase.Delays);
    }
}
