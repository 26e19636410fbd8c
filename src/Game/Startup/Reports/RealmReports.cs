using Talvik.Analytics;
using Talvik.Generation;
using Talvik.Run;
using Talvik.Worlds;

namespace Talvik.Reports;

/// <summary>Tells of runs: how they begin and end, and what the player decides meanwhile.</summary>
public sealed class RealmReports(AnalyticsSender sender)
{
    /// <param name="level">The realm's.</param>
    public void RunUpdated(DungeonInstanceDefinition realm, WorldDefinition? world, int level, DungeonProgress progress)
    {
        string? success = progress switch
        {
            DungeonProgress.Revive => "resurrect",
            DungeonProgress.Failed => "defeat",
            DungeonProgress.Cleared => "victory",
            _ => null,
        };
        var values = RealmValues(realm, world, level);
        if (success != null) values["success"] = success;
        sender.Send(success == null ? "game_start" : "game_end", values);
    }

    public void PlayerActed(DungeonInstanceDefinition? realm, WorldDefinition? world, int level, string action, string category, string context)
    {
        var values = RealmValues(realm, world, level);
        values["realm_action"] = action;
        values["realm_action_category"] = category;
        values["realm_action_context"] = context;
        sender.Send("game_action", values);
    }

    private static Dictionary<string, object?> RealmValues(DungeonInstanceDefinition? realm, WorldDefinition? world, int level) => new()
    {
        ["realm_id"] = world?.ID ?? realm?.Id ?? "",
        ["realm_name"] = world?.Name ?? realm?.Id ?? "",
        ["realm_level"] = level,
    };
}
