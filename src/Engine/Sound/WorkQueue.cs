namespace Engine.Sound;

/// <summary>Work done beside the game, by threads that give way to it. The lowest order comes first.</summary>
internal sealed class WorkQueue : IDisposable
{
    private readonly PriorityQueue<Action, (int Order, int Number)> _waiting = new();
    private int _count, _limit;
    private bool _disposed;

    /// <param name="limit">Work of a higher order waits until this is raised.</param>
    public WorkQueue(int workers, string name, int limit = int.MaxValue)
    {
        _limit = limit;
        for (int i = 0; i < workers; i++)
            new Thread(Work) { IsBackground = true, Priority = ThreadPriority.BelowNormal, Name = name }.Start();
    }

    public int Limit
    {
        set
        {
            lock (_waiting)
            {
                _limit = value;
                Monitor.PulseAll(_waiting);
            }
        }
    }

    public void Add(Action work, int order)
    {
        lock (_waiting)
        {
            _waiting.Enqueue(work, (order, _count++));
            Monitor.Pulse(_waiting);
        }
    }

    /// <summary>Work that has begun is finished, the rest is dropped.</summary>
    public void Dispose()
    {
        lock (_waiting)
        {
            _disposed = true;
            Monitor.PulseAll(_waiting);
        }
    }

    private void Work()
    {
        while (Next() is { } work) work();
    }

    private Action? Next()
    {
        lock (_waiting)
        {
            while (!(_waiting.TryPeek(out _, out var next) && next.Order <= _limit) && !_disposed) Monitor.Wait(_waiting);
            return _disposed ? null : _waiting.Dequeue();
        }
    }
}
