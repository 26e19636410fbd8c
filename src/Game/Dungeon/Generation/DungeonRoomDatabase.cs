using Engine.Diagnostics;
using Engine.Loop;
using Talvik.Common.Data;
using Talvik.Encounters;

namespace Talvik.Generation;

/// <summary>All rooms that can be loaded, found by what a layout asks of them.</summary>
public sealed class DungeonRoomDatabase : Database<DungeonRoomDefinition>
{
    /// <param name="transitions">Number of doors along the main way.</param>
    /// <param name="branchPoints">Number of doors into branches.</param>
    public List<DungeonRoomDefinition> GetRoomDefinitions(
        DungeonTheme? theme, EncounterType type, bool isStartingRoom, int transitions, int branchPoints) =>
        [.. Matching(theme, type, isStartingRoom, transitions).Where(room => room.BranchDoors.Count() == branchPoints)];

    /// <summary>Draws one of the rooms that fit.</summary>
    public DungeonRoomDefinition? GetRoomDefinition(
        DungeonTheme? theme, EncounterType type, bool isStartingRoom, int transitions, int branchPoints)
    {
        var rooms = GetRoomDefinitions(theme, type, isStartingRoom, transitions, branchPoints);
        if (rooms.Count > 0) return rooms[GameRandom.Below(rooms.Count)];
        Log.Error($"Couldn't find room of type {type} and theme {theme} with {transitions} transitions and {branchPoints} branch points");
        return null;
    }

    public DungeonRoomDefinition? GetRoomDefinition(string roomName)
    {
        var room = _contents.Find(room => room.AssetName == roomName);
        if (room == null) Log.Error($"Couldn't find room definition matching {roomName} name");
        return room;
    }

    /// <summary>The most branch doors that any such room has.</summary>
    public int GetMaxBranches(DungeonTheme? theme, EncounterType type, bool isStartingRoom, int transitions) =>
        Matching(theme, type, isStartingRoom, transitions).Select(static room => room.BranchDoors.Count()).DefaultIfEmpty().Max();

    private IEnumerable<DungeonRoomDefinition> Matching(DungeonTheme? theme, EncounterType type, bool isStartingRoom, int transitions) =>
        _contents.Where(room =>
            room.Theme == theme && room.Type == type && room.IsStartingRoom == isStartingRoom && room.CoreDoors.Count() == transitions);
}
