using Engine.Diagnostics;
using Engine.Loop;
using Talvik.Common.Collections;
using Talvik.Common.Data;
using Talvik.Encounters;
using static Talvik.Generation.DungeonDefinition;
using static Talvik.Generation.DungeonInstanceDefinition;

namespace Talvik.Generation;

/// <summary>Lays a realm out once: the authored rooms as the level's quest changes them, and the branches that grow from them.</summary>
/// <param name="realmLevel">The level that the player has raised the realm to, which may lie beyond the last authored one.</param>
/// <param name="lastRun">What the player has seen last, if anything.</param>
internal sealed partial class LayoutGenerator(
    DungeonDefinition layout, DungeonRoomDatabase roomDatabase, int realmLevel, GeneratedDungeonData? lastRun)
{
    private readonly OrderedDictionary<RoomDefinition, RoomInstance> _coreRooms = [];
    private readonly WeightedRandom<EncounterType>? _specialRooms = ContentSelectors.GetWeightedRandom(layout.SpecialRoomConfigPool);

    /// <summary>Index of the authored level that the layout follows.</summary>
    public int Level { get; } = Math.Max(0, Math.Min(realmLevel, layout.EvolutionLevels.Count - 1));

    private EvolutionLevel? LevelData => layout.EvolutionLevels.ElementAtOrDefault(Level);

    /// <returns>The starting room; none when the authored rooms have no single beginning.</returns>
    public EncounterConfig? Generate()
    {
        if (FindStartingRoom() is not { } first) return null;
        List<RoomInstance> mainWay = [BuildCoreRoom(first, isStartingRoom: true)];
        while (mainWay[^1].CoreTransitions is [var next, ..] && !mainWay.Contains(next)) mainWay.Add(next);
        if (LevelData?.Quest is { } quest)
        {
            ApplyOverrides(quest.CoreOverrides, mainWay);
            MoveTreasureTitle(mainWay);
            AddAuthoredBranches(quest.Branches);
        }
        var branches = GrowBranches();
        MakeSpecialRooms(branches);
        AddEarlyRest(branches);
        foreach (var room in _coreRooms.Values) room.RoomScene ??= ChooseCoreScene(room);
        foreach (var ofOrigin in branches.GroupBy(static branch => branch.Origin)) ChooseBranchScenes(ofOrigin.Key, ofOrigin);
        return new RoomRecordBuilder(layout, Level, lastRun ?? new GeneratedDungeonData()).Build(mainWay);
    }

    private RoomDefinition? FindStartingRoom()
    {
        var ids = layout.Rooms.Select(static room => room.NodeId).Except(layout.Rooms.SelectMany(static room => room.NextRooms)).ToList();
        if (ids.Count == 1) return FindRoom(ids[0]);
        Log.Error($"Invalid starting rooms in {layout}");
        return null;
    }

    private RoomDefinition? FindRoom(SerializableGuid id) => Array.Find(layout.Rooms, room => room.NodeId == id);

    private RoomInstance BuildCoreRoom(RoomDefinition node, bool isStartingRoom)
    {
        if (_coreRooms.TryGetValue(node, out var known)) return known;
        var room = _coreRooms[node] = new RoomInstance
        {
            RoomDefinition = node,
            RoomTitle = node.RoomTitle,
            Dialogue = node.Dialogue,
            Afterword = node.Afterword,
            Type = node.Type,
            PowerLevel = -1,
            Theme = node.OverrideTheme ? node.Theme : layout.Theme,
            IsStartingRoom = isStartingRoom,
            OverrideEncounter = node.OverrideEncounter,
            Encounter = node.Encounter,
            OverrideRewards = node.OverrideRewards,
            Rewards = node.Rewards,
            RoomScene = node.OverrideRoom ? node.Room : null,
            Locked = node.Locked,
            NavigationTextOverride = node.OverrideNavigationText ? node.NavigationText : null,
        };
        foreach (var next in node.NextRooms.Select(FindRoom).OfType<RoomDefinition>())
            room.CoreTransitions.Add(BuildCoreRoom(next, isStartingRoom: false));
        room.MaxBranches = node.CanBranch ? BranchCapacity(room) : 0;
        return room;
    }

    /// <summary>Measured on the rooms of the realm's main theme, also for a room with a theme of its own.</summary>
    private int BranchCapacity(RoomInstance room) => Math.Min(layout.MaxBranchesPerRoom,
        roomDatabase.GetMaxBranches(layout.Theme, room.Type, room.IsStartingRoom, room.CoreTransitions.Count));

    private void ApplyOverrides(List<RoomOverride> overrides, List<RoomInstance> mainWay)
    {
        foreach (var change in overrides)
        {
            if (mainWay.ElementAtOrDefault(change.RoomIndex) is { } room) Apply(change, room);
            else Log.Error($"Room override index out of bounds in {layout}: {change.RoomIndex}");
        }
    }

    private void Apply(RoomOverride change, RoomInstance room)
    {
        if (change.OverrideRoomType)
        {
            room.Type = change.Type;
            room.MaxBranches = BranchCapacity(room);
        }
        _specialRooms?.DecrementLimit(room.Type);
        if (change.OverridePowerLevel) room.PowerLevel = change.PowerLevel;
        if (change.OverrideEncounter) (room.OverrideEncounter, room.Encounter) = (true, change.Encounter);
        if (change.OverrideRewards) (room.OverrideRewards, room.Rewards) = (true, change.Rewards);
        if (change.OverrideDialogue) room.Dialogue = change.Dialogue;
        room.Afterword = change.Afterword ?? room.Afterword;
    }

    /// <summary>The titles of a treasure speak of it. Above a common fight they would promise one.</summary>
    private static void MoveTreasureTitle(List<RoomInstance> mainWay)
    {
        var former = mainWay.Find(static room => room.RoomDefinition!.Type == EncounterType.Treasure);
        var treasure = mainWay.Find(static room => room.Type == EncounterType.Treasure);
        if (former != null && treasure != null) (former.RoomTitle, treasure.RoomTitle) = (treasure.RoomTitle, former.RoomTitle);
    }

    private static T Draw<T>(List<T> candidates) => candidates[GameRandom.Below(candidates.Count)];

    /// <summary>Never the maximum itself, unless it is no greater than the minimum: the backend may send any bounds.</summary>
    private static int DrawCount(int min, int max) => max <= min ? min : min + GameRandom.Below(max - min);
}
