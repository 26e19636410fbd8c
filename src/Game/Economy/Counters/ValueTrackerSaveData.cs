namespace Talvik.Counters;

public sealed class ValueTrackerSaveData
{
    /// <summary>The counters' values by their keys.</summary>
    public Dictionary<string, int>? Values;
}
