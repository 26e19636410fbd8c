namespace Talvik.Common.Streams;

public static class ThreadingUtils
{
    /// <summary>Ends earlier work before its owner starts anew or goes.</summary>
    public static void CancelAndDispose(CancellationTokenSource? cancellationTokenSource, bool allowDisposeCancellationTokenSource = true)
    {
        if (cancellationTokenSource == null) return;
        cancellationTokenSource.Cancel();
        if (allowDisposeCancellationTokenSource) cancellationTokenSource.Dispose();
    }

    /// <summary>Ends earlier work and lets new work begin.</summary>
    public static CancellationToken Restart(ref CancellationTokenSource? work)
    {
        CancelAndDispose(work);
        work = new CancellationTokenSource();
        return work.Token;
    }

    /// <summary>Ends the work, if there is any.</summary>
    public static void Stop(ref CancellationTokenSource? work)
    {
        CancelAndDispose(work);
        work = null;
    }
}
