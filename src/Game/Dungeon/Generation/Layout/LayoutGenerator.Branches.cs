using Engine.Diagnostics;
using Talvik.Encounters;
using static Talvik.Generation.DungeonDefinition;

namespace Talvik.Generation;

internal sealed partial class LayoutGenerator
{
    private void AddAuthoredBranches(List<BranchDefinition> branches)
    {
        foreach (var branch in branches)
        {
            if (DrawOrigin() is not { } origin)
            {
                Log.Error($"Not enough space for authored branches in {layout} level");
                return;
            }
            Attach(origin, branch.Rooms.ConvertAll(BuildAuthoredRoom));
            foreach (var room in branch.Rooms) _specialRooms?.DecrementLimit(room.Type);
        }
    }

    private static RoomInstance BuildAuthoredRoom(BranchRoomDefinition room) => new()
    {
        RoomTitle = room.RoomTitle,
        Dialogue = room.Dialogue,
        Type = room.Type,
        PowerLevel = room.PowerLevel,
        Theme = room.Room.Theme,
        OverrideEncounter = true,
        Encounter = room.Encounter,
        OverrideRewards = true,
        Rewards = room.Rewards,
        RoomScene = room.Room,
        NavigationTextOverride = room.NavigationText,
    };

    private List<Branch> GrowBranches()
    {
        List<Branch> branches = [];
        int count = DrawCount(layout.MinBranches, layout.MaxBranches + 1);
        while (branches.Count < count && DrawOrigin() is { } origin)
        {
            int length = DrawCount(layout.MinBranchLength, layout.MaxBranchLength + 1);
            List<RoomInstance> rooms = [];
            while (rooms.Count < length) rooms.Add(new RoomInstance { PowerLevel = LevelData?.BranchPowerLevel ?? 0, MaxBranches = 0 });
            Attach(origin, rooms);
            branches.Add(new Branch(origin, rooms));
        }
        return branches;
    }

    /// <summary>A core room with space for one more branch; rooms that have none yet come first.</summary>
    private RoomInstance? DrawOrigin()
    {
        var free = _coreRooms.Values.Where(static room => room.MaxBranches > room.BranchTransitions.Count && room.CoreTransitions.Count > 0)
            .ToList();
        var unbranched = free.FindAll(static room => room.BranchTransitions.Count == 0);
        return free.Count == 0 ? null : Draw(unbranched.Count > 0 ? unbranched : free);
    }

    /// <summary>Chains the rooms so that they leave the origin and come back to the main way at its next room.</summary>
    private static void Attach(RoomInstance origin, List<RoomInstance> rooms)
    {
        var next = origin.CoreTransitions[0];
        for (int i = rooms.Count - 1; i >= 0; i--)
        {
            rooms[i].CoreTransitions.Add(next);
            next = rooms[i];
        }
        origin.BranchTransitions.Add(next);
    }

    /// <summary>
    /// A special room is of another kind than the main room beside it: a fork is a choice. Rest has a price: a side path that heals comes
    /// back to the main way one room later, and whoever takes it misses what the room beside it holds. It has no chest: a fight always pays
    /// more.
    /// </summary>
    private void MakeSpecialRooms(List<Branch> branches)
    {
        var candidates = branches.SelectMany(static branch => branch.BranchRooms.Select(room => (Room: room, Branch: branch))).ToList();
        for (int left = DrawCount(layout.MinSpecialRooms, layout.MaxSpecialRooms); left > 0 && candidates.Count > 0; left--)
        {
            var candidate = Draw(candidates);
            candidates.Remove(candidate);
            var (room, branch) = candidate;
            var beside = branch.Origin.CoreTransitions[0];
            var behind = FindWayAround(beside);
            room.Type = _specialRooms?.IsValid() != true ? EncounterType.Combat
                : behind == null ? _specialRooms.GetRandomValueOtherThan(beside.Type, EncounterType.Healing)
                : _specialRooms.GetRandomValueOtherThan(beside.Type);
            if (room.Type != EncounterType.Healing || behind == null) continue;
            branch.BranchRooms[^1].CoreTransitions[0] = behind;
            room.OverrideRewards = true;
        }
    }

    /// <summary>
    /// The main room behind this one; none if the story or the quest needs this one, or if there is rest behind it anyway.
    /// </summary>
    private RoomInstance? FindWayAround(RoomInstance missed) =>
        missed is { Dialogue: null, CoreTransitions: [{ Type: not EncounterType.Healing } behind, ..] }
        && LevelData?.Quest?.Objective.CanProgress(new EncounterConfig { Type = missed.Type }) != true ? behind : null;

    /// <summary>A generated branch: the core room that it leaves, and its rooms in walking order.</summary>
    private sealed record Branch(RoomInstance Origin, List<RoomInstance> BranchRooms);
}
