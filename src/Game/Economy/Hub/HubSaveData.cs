namespace Talvik.Hub;

public sealed class HubSaveData
{
    /// <summary>The names of the unlocked buildings.</summary>
    public List<string>? UnlockedBuildings;
}
