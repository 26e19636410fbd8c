using System.Runtime.CompilerServices;

namespace Engine.Loop;

/// <summary>What `Wait` gives to `await`. Waiting costs no memory once warm.</summary>
public readonly struct FrameWait(FrameWait.Kind kind, float seconds, Func<bool>? condition, CancellationToken token)
    : ICriticalNotifyCompletion
{
    public enum Kind { Frame, End, Seconds, RealSeconds, Condition }

    public bool IsCompleted => token.IsCancellationRequested || (kind == Kind.Condition && condition!());

    public FrameWait GetAwaiter() => this;

    /// <summary>Asks a condition once more: one that failed does so again here, and ends the task that waits for it.</summary>
    public void GetResult()
    {
        token.ThrowIfCancellationRequested();
        condition?.Invoke();
    }

    public void OnCompleted(Action continuation) => UnsafeOnCompleted(continuation);

    public void UnsafeOnCompleted(Action continuation) => GameLoop.Current.Waits.Add(kind, seconds, condition, token, continuation);
}
