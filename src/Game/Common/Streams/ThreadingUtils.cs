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
}
