/*
 * Cuts the indices below count into runs of 64 for Parallel.For, so step must bear calls from
 * several threads at once.
 */
namespace Engine.Figures.Light;

/// <summary>Spreads many small steps over the cores.</summary>
public static class Chunks
{
    private const int StepsAtATime = 64;

    public static void Run(int count, Action<int> step) => Parallel.For(0, (count + StepsAtATime - 1) / StepsAtATime, chunk =>
    {
        // The last run may be short: 130 steps make runs of 64, 64 and 2.
        int end = Math.Min(count, (chunk + 1) * StepsAtATime);
        for (int i = chunk * StepsAtATime; i < end; i++) step(i);
    });
}
