namespace Talvik;

/// <summary>
/// Nearly everything that a start reads is kept. Left alone, the collector would look for garbage in it some twenty times, and take a
/// quarter of a second.
/// </summary>
internal static class StartGarbage
{
    /// <summary>Bytes that a start takes until the game rests for a moment, and from then on until the player can begin.</summary>
    public const long UntilRest = 90_000_000, AfterRest = 40_000_000;

    public static void Leave(long room) => GC.TryStartNoGCRegion(room, disallowFullBlockingGC: true);

    /// <summary>Takes a tenth of a second, best while the player waits anyway.</summary>
    public static void Collect()
    {
        LeaveNoLonger();
        GC.Collect(1);
    }

    public static void LeaveNoLonger()
    {
        try
        {
            GC.EndNoGCRegion();
        }
        catch (InvalidOperationException)
        {
            // More memory was needed, and the collector has begun by itself.
        }
    }
}
