/*
 * Generates dungeon layouts for each realm and collects, as text, the ways in which they break the
 * rules of play. Check first rejects a realm whose room definitions loop, then has Faults generate
 * and inspect one layout after another while it raises the realm's level. MainWay supplies the
 * walk through first doors on which Faults builds its list of rooms. Check changes the game as it
 * goes: realm levels, branch limits and the problem list do not return to what they were.
 */
using Talvik.Encounters;
using Talvik.Generation;
using Talvik.Host;
using Talvik.Run;

namespace Realms;

/// <summary>Looks for layouts that a party could not play.</summary>
public static class Layouts
{
    /// <summary>
    /// Lays out every realm so many times at each of its levels, and at the level beyond the last. The backend may grant it fewer side
    /// paths than the two that it has room for.
    /// </summary>
    public static (int Layouts, List<string> Faults) Check(WindowlessGame game, int count)
    {
        var dungeons = game.Service<DungeonService>();
        // A set, since many layouts of one level repeat the same fault, which is then reported
        // once.
        HashSet<string> faults = [];
        int layouts = 0;
        foreach (var realm in game.Assets.All<DungeonInstanceDefinition>())
        {
            var layout = realm.DungeonDefinition;
            // Must come before any generating: MainWay has no guard of its own and would walk a
            // loop without end.
            if (layout.Rooms.Any(room => RunsInCircles(layout, room, [])))
            {
                faults.Add($"{realm}: a way leads back to an earlier room");
                continue;
            }
            do
            {
                int level = dungeons.GetDungeonState(realm).EvolutionLevel;
                for (int i = 0; i < count; i++, layouts++)
                {
                    // Asks for exactly 0, 1 and 2 side paths in turn, so a count below 3 does not
                    // try them all.
                    layout.MinBranches = layout.MaxBranches = i % 3;
                    // Faults is lazy: the layout is only generated while UnionWith enumerates it,
                    // under the limits just set.
                    faults.UnionWith(Faults(realm, dungeons).Select(fault => $"{realm} at level {level + 1}: {fault}"));
                }
            }
            while (dungeons.DebugIncreaseRealmLevel(realm));
        }
        faults.UnionWith(game.Problems);
        game.Problems.Clear();
        return (layouts, [.. faults]);
    }

    /// <summary>The rooms behind the first doors, from the start to the end.</summary>
    public static IEnumerable<EncounterConfig> MainWay(EncounterConfig start)
    {
        for (var room = start; room != null; room = room.Transitions.FirstOrDefault()) yield return room;
    }

    /// <summary>The map and the list of chests follow every way to its end, and would never find one.</summary>
    private static bool RunsInCircles(DungeonDefinition layout, DungeonDefinition.RoomDefinition room, object[] passed) =>
        passed.Contains(room)
        || layout.Rooms.Any(next => room.NextRooms.Contains(next.NodeId) && RunsInCircles(layout, next, [.. passed, room]));

    private static IEnumerable<string> Faults(DungeonInstanceDefinition realm, DungeonService dungeons)
    {
        realm.ClearGeneratedLevel();
        realm.PrerollLoot();
        realm.SetCorePowerLevel(int.MaxValue);
        var mainWay = MainWay(realm.Encounter).ToList();
        // With a main way A, B, C and a side room S from A back to B, this gives A, B, C, S; Union
        // drops the rooms met again.
        foreach (var room in mainWay.Union(mainWay.SelectMany(room => room.Transitions).SelectMany(MainWay)))
        {
            if (room.Scene == null) yield return $"room {room.RoomID} has no scene";
            if (room.DoorTransitionMapping.Count != room.Transitions.Count) yield return $"room {room.RoomID} lacks a door";
            if (room.Transitions.DistinctBy(next => next.Type).Count() < room.Transitions.Count) yield return "both sides of a fork are of one kind";
            // Only a side fight that leads straight into the main one is compared. Threat 2 before
            // 3 is a fault, 3 before 3 is not.
            if (room.Transitions.Find(next => next is { IsBranch: false, IsPeaceful: false }) is { } main
                && room.Transitions.Find(next => next is { IsBranch: true, IsPeaceful: false } && next.Transitions.Contains(main)
                    && next.ThreatLevel < main.ThreatLevel) is { } side)
                yield return $"behind a fork {side.Event} guards more loot than {main.Event}, and is easier";
            if (room.Type == EncounterType.Healing && room.Transitions.Exists(next => next.Type == EncounterType.Healing))
                yield return "two healing rooms follow each other";
            // Equality means a fault: a healing side room must have no chest, and every other room
            // must have one.
            if (room.HasReward == (room is { Type: EncounterType.Healing, IsBranch: true }))
                yield return $"room {room.RoomID} has {(room.HasReward ? "a chest, although it is a way around one" : "no chest")}";
            if (room is { Type: EncounterType.Combat or EncounterType.MiniBoss or EncounterType.Boss, Event: null })
                yield return $"room {room.RoomID} has no fight";
        }
        if (mainWay.Exists(room => room.Locked)) yield return "the main way is locked";
        // Holds only in the rounds that demand two side paths, and in realms with several levels.
        if (realm.DungeonDefinition is { EvolutionLevels.Count: > 1, MinBranches: > 1 }
            && !mainWay.Exists(room => room.Transitions.Count(next => !next.Locked) > 1))
            yield return "no fork asks the player anything";
        if (dungeons.GetCurrentQuest(realm) is { } quest && !mainWay.Exists(quest.Objective.CanProgress))
            yield return "no room of the main way furthers the quest";
    }
}
