namespace Talvik.Common.Streams;

public static class ThreadingUtils
{
    /// <summary>Cancels a source, if there is one, and disposes it unless that is forbidden.</summary>
    public static void CancelAndDispose(CancellationTokenSource? cancellationTokenSource, bool allowDisposeCancellationTokenSource = true)
    {
        if (cancellationTokenSource == null) return;
        cancellationTokenSource.Cancel();
        if (allowDisposeCancellationTokenSource) cancellationTokenSource.Dispose();
    }

    /// <summary>Cancels the source and replaces it with a new one, whose token is returned.</summary>
    public static CancellationToken Restart(ref CancellationTokenSource? work)
    {
        CancelAndDispose(work);
        work = new CancellationTokenSource();
        return work.Token;
    }

    /// <summary>Cancels the source, if there is one, and forgets it.</summary>
    public static void Stop(ref CancellationTokenSource? work)
    {
        CancelAndDispose(work);
        work = null;
    }
}
