namespace Bench;

/// <summary>Measures something that the game does again and again on its main thread.</summary>
internal static class Work
{
    private const int Runs = 5;

    /// <summary>Milliseconds of each call, in the best of five runs.</summary>
    public static double Time(int calls, Action call)
    {
        double best = double.MaxValue;
        for (int run = 0; run < Runs; run++)
        {
            double start = ThreadClock.Milliseconds;
            for (int i = 0; i < calls; i++) call();
            best = Math.Min(best, (ThreadClock.Milliseconds - start) / calls);
        }
        return best;
    }

    /// <summary>Bytes of memory that each call takes, in the best of five runs.</summary>
    public static double Memory(int calls, Action call)
    {
        long best = long.MaxValue;
        for (int run = 0; run < Runs; run++)
        {
            long before = GC.GetAllocatedBytesForCurrentThread();
            for (int i = 0; i < calls; i++) call();
            best = Math.Min(best, GC.GetAllocatedBytesForCurrentThread() - before);
        }
        return Math.Ceiling((double)best / calls);
    }
}
