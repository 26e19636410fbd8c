namespace Talvik.Time;

public sealed class DebugTimeSaveData
{
    /// <summary>Added to the game's clock.</summary>
    public TimeSpan TimeOffset;
}
