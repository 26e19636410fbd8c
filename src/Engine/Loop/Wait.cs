namespace Engine.Loop;

/// <summary>
/// Waiting inside the frame, for `await`. What follows runs in a later frame on the main thread.
/// A cancelled wait ends in the same frame, with the exception that tells so.
/// </summary>
public static class Wait
{
    public static FrameWait NextFrame(CancellationToken token = default) => new(FrameWait.Kind.Frame, 0, null, token);

    /// <summary>Until everything of a frame has moved; within this frame if that is still ahead.</summary>
    public static FrameWait EndOfFrame(CancellationToken token = default) => new(FrameWait.Kind.End, 0, null, token);

    /// <summary>At least one frame, also for 0 seconds.</summary>
    public static FrameWait Seconds(float seconds, CancellationToken token = default) => new(FrameWait.Kind.Seconds, seconds, null, token);

    public static FrameWait RealSeconds(float seconds, CancellationToken token = default) =>
        new(FrameWait.Kind.RealSeconds, seconds, null, token);

    /// <summary>Seconds of game time or of real time.</summary>
    public static FrameWait Seconds(float seconds, bool scaled, CancellationToken token = default) =>
        scaled ? Seconds(seconds, token) : RealSeconds(seconds, token);

    /// <summary>Asks at once, then once a frame.</summary>
    public static FrameWait Until(Func<bool> condition, CancellationToken token = default) =>
        new(FrameWait.Kind.Condition, 0, condition, token);

    /// <summary>For somebody who answers by a callback. What follows runs inside the first call, in the same frame.</summary>
    public static Task Answer(Action<Action> ask) => Answer<bool>(answer => ask(() => answer(true)));

    public static Task<T> Answer<T>(Action<Action<T>> ask)
    {
        var answer = new TaskCompletionSource<T>();
        ask(value => answer.TrySetResult(value));
        return answer.Task;
    }
}
