/*
 * Builds events about a realm from a shared set of id, name and level. RunUpdated chooses between
 * the start and the end event by the run's progress; PlayerActed adds what was done, its category
 * and its context.
 */
using Talvik.Analytics;
using Talvik.Generation;
using Talvik.Run;
using Talvik.Worlds;
using static Talvik.Analytics.AnalyticsConstants;

namespace Talvik.Reports;

/// <summary>Tells of runs: how they begin and end, and what the player decides meanwhile.</summary>
public sealed class RealmReports(AnalyticsSender sender)
{
    /// <param name="level">The realm's level.</param>
    public void RunUpdated(DungeonInstanceDefinition realm, WorldDefinition? world, int level, DungeonProgress progress)
    {
        // Null also chooses the event below: any progress not named here goes out as a game start,
        // without a success value.
        string? success = progress switch
        {
            DungeonProgress.Revive => "resurrect",
            DungeonProgress.Failed => "defeat",
            DungeonProgress.Cleared => "victory",
            _ => null,
        };
        var values = RealmValues(realm, world, level);
        if (success != null) values[SuccessKey] = success;
        sender.Send(success == null ? GameStartEvent : GameEndEvent, values);
    }

    public void PlayerActed(DungeonInstanceDefinition? realm, WorldDefinition? world, int level, string action, string category,
        string context)
    {
        var values = RealmValues(realm, world, level);
        values[RealmActionKey] = action;
        values[RealmActionCategoryKey] = category;
        values[RealmActionContextKey] = context;
        sender.Send(GameActionEvent, values);
    }

    /// <summary>
    /// The world's id and name go first; without a world the realm's id serves as both, and without
    /// either they are empty.
    /// </summary>
    private static Dictionary<string, object?> RealmValues(DungeonInstanceDefinition? realm, WorldDefinition? world, int level) => new()
    {
        [RealmIdKey] = world?.ID ?? realm?.Id ?? "",
        [RealmNameKey] = world?.Name ?? realm?.Id ?? "",
        [RealmLevelKey] = level,
    };
}
