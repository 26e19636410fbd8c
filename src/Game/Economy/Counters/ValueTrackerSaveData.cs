namespace Talvik.Counters;

public sealed class ValueTrackerSaveData
{
    /// <summary>By the names of the counters.</summary>
    public Dictionary<string, int>? Values;
}
