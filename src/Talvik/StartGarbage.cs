namespace Talvik;

/// <summary>
/// Nearly everything that a start reads is kept. Left alone, the collector would look for garbage in it some twenty times, and take a
/// quarter of a second.
/// </summary>
internal static class StartGarbage
{
    /// <summary>Bytes, half of what a start takes. Room for the other half would save no time.</summary>
    private const long Room = 80_000_000;

    public static void Leave() => GC.TryStartNoGCRegion(Room, disallowFullBlockingGC: true);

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

    /// <summary>Takes a tenth of a second, best while the player waits anyway.</summary>
    public static void Collect() => GC.Collect(1);
}
