using Engine.Content;
using Talvik.Barks;
using Talvik.Loot;

namespace Talvik.Generation;

/// <summary>A realm as the player meets it: its rooms, and what a run brings.</summary>
public sealed partial class DungeonInstanceDefinition : Asset
{
    /// <summary>Identifies the realm in saved games.</summary>
    [Authored(IsId = true)] public string Id = "";
    [Authored(Required = true)] public DungeonDefinition DungeonDefinition = null!;
    public bool SendProgressAnalytics;

    /// <summary>Extra rewards for a run that clears the realm, and for one that fails.</summary>
    public LootTableDefinition? CompletionRewards;
    public LootTableDefinition? FailureRewards;

    /// <summary>Lines that belong to this realm.</summary>
    public List<BarkDefinition> DungeonBarks = [];
}
