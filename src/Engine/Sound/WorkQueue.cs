namespace Engine.Sound;

/// <summary>Work done beside the game, by threads that give way to it. The lowest order comes first.</summary>
internal sealed class WorkQueue : IDisposable
{
    private readonly PriorityQueue<Action, (int Order, int Number)> _waiting = new();
    private int _count;
    private bool _disposed;

    public WorkQueue(int workers, string name)
    {
        for (int i = 0; i < workers; i++)
            new Thread(Work) { IsBackground = true, Priority = ThreadPriority.BelowNormal, Name = name }.Start();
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
            while (_waiting.Count == 0 && !_disposed) Monitor.Wait(_waiting);
            return _disposed ? null : _waiting.Dequeue();
        }
    }
}
