namespace Talvik.Hub;

public sealed class HubSaveData
{
    /// <summary>By name.</summary>
    public List<string>? UnlockedBuildings;
}
