using System.Globalization;
using Engine.Diagnostics;
using Engine.Loop;
using Talvik.Dialogue;
using Talvik.Encounters;
using Talvik.Entities;
using static Talvik.Generation.DungeonDefinition;
using static Talvik.Generation.DungeonInstanceDefinition;

namespace Talvik.Generation;

/// <summary>Turns a finished layout into the rooms of a run: draws their fights and rewards, and wires their doors.</summary>
/// <param name="level">Index of the authored level that the layout follows.</param>
/// <param name="lastRun">What it has shown comes last.</param>
internal sealed class RoomRecordBuilder(DungeonDefinition layout, int level, GeneratedDungeonData lastRun)
{
    /// <summary>The most foes of a fight.</summary>
    private const int Crowd = 4;

    /// <summary>How many fights of a run have a thing that stands among the foes.</summary>
    private const int WildcardsPerRun = 2;

    private readonly Dictionary<RoomInstance, EncounterConfig> _records = [];
    private readonly Dictionary<DungeonTheme, ContentSelectors> _selectors = [];
    private readonly DungeonTheme _noTheme = new();

    /// <returns>The record of the first room.</returns>
    public EncounterConfig Build(List<RoomInstance> mainWay)
    {
        var start = Build(mainWay[0], 0);
        if (ContentPools.Of(layout, level).EncounterEventPool is { } pool) ArrangeFights(mainWay, pool);
        var quest = layout.EvolutionLevels.ElementAtOrDefault(level)?.Quest;
        foreach (var room in _records.Values) room.IsQuestRoom = quest?.Objective.CanProgress(room) == true;
        return start;
    }

    /// <summary>The record of a room and of all behind it. A room that is reached again keeps the record that it got first.</summary>
    /// <param name="value">The room's number: 1 more for each core room, 0.1 more for each step on a branch.</param>
    private EncounterConfig Build(RoomInstance room, float value)
    {
        if (_records.TryGetValue(room, out var known)) return known;
        var record = _records[room] = CreateRecord(room, value);
        var coreDoors = room.RoomScene?.CoreDoors.ToList() ?? [];
        foreach (var (index, next) in room.CoreTransitions.Index())
            Connect(record, coreDoors.ElementAtOrDefault(index), Build(next, value + (record.IsBranch ? 0.1f : 1f)));
        var branchDoors = room.RoomScene?.BranchDoors.ToList() ?? [];
        foreach (var branch in room.BranchTransitions) ConnectBranch(record, TakeDoor(branchDoors, branch.Theme), branch, value + 0.1f);
        return record;
    }

    private void ArrangeFights(List<RoomInstance> mainWay, EncounterEventPool pool)
    {
        List<EncounterConfig> way = [.. mainWay.Select(room => _records[room]).Where(static room => room.Event != null)];
        List<EncounterConfig> drawn = [.. mainWay.Where(static room => !room.OverrideEncounter).Select(room => _records[room])
            .Where(room => pool.Entries.Any(entry => entry.Value == room.Event))];
        List<EncounterEvent?> first = drawn.ConvertAll(static room => room.Event);
        FoeVariety.Improve(_records.Values, drawn[1..], pool, lastRun.Fights);
        if (!FightOrder.Arrange(way, drawn, pool)) // the same leader twice in a row is worse than one of them too often
            foreach (var (room, fight) in drawn.Zip(first)) room.Event = fight;
        for (int tries = pool.Entries.Count; !FightOrder.Arrange(way, drawn, pool) && tries > 0; tries--)
            drawn[^1].Event = SelectorsOf(drawn[^1].Theme ?? _noTheme).EncounterEvent() ?? drawn[^1].Event;
        if (level >= layout.FirstLevelWithWildcards) PlaceWildcards(drawn);
        FirstWords.Choose(_records.Values);
    }

    /// <summary>
    /// Two fights of a run have one, each another. Rather not the first, which is to be short, nor one with as many foes as there can be, where
    /// nobody would look at it. The first run that has any has a single one, the first of the list: it introduces itself best.
    /// </summary>
    private void PlaceWildcards(List<EncounterConfig> drawn)
    {
        bool areNew = level == layout.FirstLevelWithWildcards;
        var rooms = drawn.OrderBy(room => room == drawn[0]).ThenBy(static room => room.Event!.AllEnemies().Count() >= Crowd)
            .ThenBy(static _ => GameRandom.Below(int.MaxValue)).Take(areNew ? 1 : WildcardsPerRun);
        var others = layout.Wildcards.Where(thing => !lastRun.Wildcards.Exists(thing.IsLike)).ToList();
        foreach (var room in rooms)
        {
            if (others.Count == 0) return;
            room.Wildcard = others[areNew ? 0 : GameRandom.Below(others.Count)];
            others.RemoveAll(room.Wildcard.IsLike);
        }
    }

    private EncounterConfig CreateRecord(RoomInstance room, float value)
    {
        var selectors = SelectorsOf(room.RoomScene?.Theme ?? _noTheme);
        var record = new EncounterConfig
        {
            Scene = room.RoomScene?.Scene,
            Theme = room.RoomScene?.Theme,
            Type = room.Type,
            LevelDisplayName = room.RoomTitle,
            ShowRoomTitleSequence = room.RoomTitle.Length > 0,
            Dialogue = room.Dialogue,
            Afterword = room.Afterword,
            PowerLevel = room.PowerLevel,
            Locked = room.Locked,
            EvolutionLevelRequired = room.EvolutionLevelRequired,
            NavigationTextOverride = room.NavigationTextOverride,
            RoomID = value.ToString("G7", CultureInfo.InvariantCulture),
            Event = room.OverrideEncounter ? room.Encounter : FindFightOfSpeaker(room, selectors) ?? DrawFight(room.Type, selectors),
            EncounterReward = room.OverrideRewards ? room.Rewards : DrawReward(room.HasPurse ? EncounterType.Combat : room.Type, selectors),
            EncounterEffect = room.Type == EncounterType.Healing ? layout.HealingRoomAbility : null,
        };
        if (!room.OverrideEncounter && record.Event is { } fight && !HasSpeakerOf(room, fight)) record.Dialogue = null;
        record.SetIsBranch(room.RoomDefinition?.IsBranch ?? true);
        record.IsGentle = level < layout.GentleLevels;
        if (level >= layout.FirstLevelWithPairs) record.Pairs = EncounterConfig.PairsIn(record.Type, record.IsBranch, level);
        return record;
    }

    /// <summary>A mini-boss who has something to say is there on the first run of a level. Those after it have heard that.</summary>
    private EncounterEvent? FindFightOfSpeaker(RoomInstance room, ContentSelectors selectors) =>
        SpeakerOf(room) == null || (lastRun.EvolutionLevel == level && lastRun.Rooms.FirstOrDefault()?.Theme == layout.Theme) ? null
            : selectors.MiniBosses.FirstOrDefault(fight => HasSpeakerOf(room, fight));

    private static bool HasSpeakerOf(RoomInstance room, EncounterEvent fight) =>
        SpeakerOf(room) is not { } speaker || fight.AllEnemies().Any(speaker.IsLike);

    private static EnemyConfig? SpeakerOf(RoomInstance room) => room.Type == EncounterType.MiniBoss ? FindSpeaker(room.Dialogue) : null;

    private static EnemyConfig? FindSpeaker(DialogueGraph? dialogue) =>
        dialogue?.Nodes.Select(static node => node.Speaker).OfType<EnemyConfig>().FirstOrDefault(static speaker => speaker.IsMiniBoss);

    private static EncounterEvent? DrawFight(EncounterType type, ContentSelectors selectors) => type switch
    {
        EncounterType.Combat or EncounterType.Treasure => selectors.EncounterEvent(),
        EncounterType.Boss or EncounterType.MiniBoss => selectors.MiniBoss(),
        _ => null,
    };

    private static EncounterReward DrawReward(EncounterType type, ContentSelectors selectors) => type switch
    {
        EncounterType.MiniBoss => selectors.MiniBossReward(),
        EncounterType.Treasure => selectors.TreasureReward(),
        _ => selectors.EncounterReward(),
    };

    private ContentSelectors SelectorsOf(DungeonTheme theme)
    {
        if (_selectors.TryGetValue(theme, out var known)) return known;
        var realm = ContentPools.Of(layout, level);
        return _selectors[theme] = new ContentSelectors(
            theme.OverrideEncounterEventPool ? theme.EncounterEventPool : realm.EncounterEventPool,
            theme.OverrideEncounterRewardPool ? theme.EncounterRewardPool : realm.EncounterRewardPool,
            theme.OverrideMiniBossPool ? theme.MiniBossPool : realm.MiniBossPool,
            theme.OverrideMiniBossRewardPool ? theme.MiniBossRewardPool : realm.MiniBossRewardPool,
            theme.OverrideTreasureRewardPool ? theme.TreasureRewardPool : realm.TreasureRewardPool,
            [.. lastRun.Fights, .. FindKept(theme.OverrideMiniBossPool ? theme.MiniBossPool : realm.MiniBossPool)]);
    }

    /// <summary>Whoever has something to say on the next level is rather not met on this one: nobody is to meet them twice in a row.</summary>
    private IEnumerable<EncounterEvent> FindKept(EncounterEventPool? miniBosses) =>
        layout.EvolutionLevels.ElementAtOrDefault(level + 1)?.Quest is { } next
        && next.CoreOverrides.Select(static room => FindSpeaker(room.Dialogue)).FirstOrDefault(static speaker => speaker != null) is { } speaker
            ? miniBosses?.Entries.Select(static entry => entry.Value).Where(fight => fight.Leader?.IsLike(speaker) == true) ?? [] : [];

    private RoomTransition? TakeDoor(List<RoomTransition> doors, DungeonTheme? theme)
    {
        var door = doors.Find(door => door.BranchTheme == theme);
        if (door == null) Log.Error($"Could not find themed door ({theme?.Name}) for branch in {layout}. Using fallback.");
        door ??= doors.FirstOrDefault();
        if (door != null) doors.Remove(door);
        return door;
    }

    private void ConnectBranch(EncounterConfig origin, RoomTransition? door, RoomInstance branch, float value)
    {
        bool isNew = !_records.ContainsKey(branch);
        var first = Build(branch, value);
        Connect(origin, door, first);
        if (!isNew || door == null) return;
        for (var room = first; room is { IsBranch: true }; room = room.Transitions.FirstOrDefault()) room.Direction = door.Direction;
    }

    private static void Connect(EncounterConfig from, RoomTransition? door, EncounterConfig to)
    {
        from.Transitions.Add(to);
        if (door != null) from.DoorTransitionMapping[door] = to;
    }
}
