using Engine.Diagnostics;

namespace Engine.Loop;

/// <summary>Everybody who waits for a frame, for seconds or for a condition, in the order in which they began.</summary>
internal sealed class Waits : IDisposable
{
    private readonly GameLoop _loop;
    private readonly List<Waiting> _frames = [], _ends = [];
    private readonly List<Waiting> _cancelled = [];
    private readonly Stack<Waiting> _spare = new();

    public Waits(GameLoop loop)
    {
        _loop = loop;
        loop.On(FramePhase.Waits, () => Resume(_frames));
        loop.On(FramePhase.End, () => Resume(_ends));
    }

    public void Add(FrameWait.Kind kind, float seconds, Func<bool>? condition, CancellationToken token, Action continuation)
    {
        var clock = _loop.Clock;
        var waiting = _spare.Count > 0 ? _spare.Pop() : new Waiting(this);
        waiting.Kind = kind;
        waiting.Since = clock.Frame;
        waiting.Due = (kind == FrameWait.Kind.RealSeconds ? clock.RealSeconds : clock.Seconds) + seconds;
        waiting.Condition = condition;
        waiting.Continuation = continuation;
        (kind == FrameWait.Kind.End ? _ends : _frames).Add(waiting);
        if (token.CanBeCanceled) waiting.Cancellation = token.UnsafeRegister(static state => ((Waiting)state!).Cancel(), waiting);
    }

    /// <summary>Runs between the phases, so that a cancelled wait ends in its frame without running inside the call that cancels.</summary>
    public void ResumeCancelled()
    {
        if (_cancelled.Count == 0) return; // without the lock: one that another thread adds just now is found after the next phase
        while (NextCancelled() is { } waiting)
        {
            _frames.Remove(waiting);
            _ends.Remove(waiting);
            Continue(waiting);
        }
    }

    public void Dispose()
    {
        _frames.Clear();
        _ends.Clear();
        _cancelled.Clear();
    }

    private Waiting? NextCancelled()
    {
        lock (_cancelled) // a timer of the platform may cancel on a thread of its own
        {
            if (_cancelled.Count == 0) return null;
            var first = _cancelled[0];
            _cancelled.RemoveAt(0);
            return first;
        }
    }

    /// <summary>One may be cancelled in the moment in which it is due.</summary>
    private void Forget(Waiting waiting)
    {
        lock (_cancelled) _cancelled.Remove(waiting);
    }

    private void Resume(List<Waiting> all)
    {
        int count = all.Count; // who begins to wait meanwhile has the next frame
        int kept = 0;
        for (int i = 0; i < count; i++)
        {
            var waiting = all[i];
            if (waiting.Cancelled) continue;
            if (IsDue(waiting)) Continue(waiting);
            else all[kept++] = waiting;
        }
        all.RemoveRange(kept, count - kept);
    }

    private bool IsDue(Waiting waiting)
    {
        var clock = _loop.Clock;
        try
        {
            return waiting.Kind switch
            {
                FrameWait.Kind.End => true,
                FrameWait.Kind.Frame => clock.Frame > waiting.Since,
                FrameWait.Kind.Condition => waiting.Condition!(),
                FrameWait.Kind.RealSeconds => clock.Frame > waiting.Since && clock.RealSeconds >= waiting.Due,
                _ => clock.Frame > waiting.Since && clock.Seconds >= waiting.Due,
            };
        }
        catch (Exception)
        {
            return true; // the task that waits has the failure, see `FrameWait.GetResult`
        }
    }

    private void Continue(Waiting waiting)
    {
        var continuation = waiting.Continuation!;
        waiting.Cancellation.Dispose();
        if (waiting.Cancelled) Forget(waiting);
        waiting.Reset();
        _spare.Push(waiting);
        try
        {
            continuation();
        }
        catch (Exception exception)
        {
            Log.Exception(exception);
        }
    }

    private sealed class Waiting(Waits owner)
    {
        public FrameWait.Kind Kind;
        public long Since;
        public double Due;
        public Func<bool>? Condition;
        public Action? Continuation;
        public CancellationTokenRegistration Cancellation;
        public bool Cancelled;

        public void Cancel()
        {
            lock (owner._cancelled)
            {
                if (Cancelled || Continuation == null) return;
                Cancelled = true;
                owner._cancelled.Add(this);
            }
        }

        public void Reset()
        {
            Condition = null;
            Continuation = null;
            Cancellation = default;
            Cancelled = false;
        }
    }
}
