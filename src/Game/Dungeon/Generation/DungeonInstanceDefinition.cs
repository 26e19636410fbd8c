using Engine.Content;
using Talvik.Barks;
using Talvik.Loot;

namespace Talvik.Generation;

/// <summary>A realm as the player meets it: its rooms, and what a run brings.</summary>
public sealed partial class DungeonInstanceDefinition : Asset
{
    /// <summary>By which saved games know it.</summary>
    [Authored(IsId = true)] public string Id = "";
    [Authored(Required = true)] public DungeonDefinition DungeonDefinition = null!;
    public bool SendProgressAnalytics;

    /// <summary>Won besides by a squad that clears the realm, and by one that does not.</summary>
    public LootTableDefinition? CompletionRewards;
    public LootTableDefinition? FailureRewards;

    /// <summary>Lines that belong to this realm.</summary>
    public List<BarkDefinition> DungeonBarks = [];
}
