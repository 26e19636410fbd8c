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

    /// <summary>A special room is of another kind than the main room beside and behind it: a fork is a choice, and nobody rests twice.</summary>
    private void MakeSpecialRooms(List<Branch> branches)
    {
        var candidates = branches.SelectMany(static branch =>
            branch.BranchRooms.Select(room => (Room: room, Beside: branch.Origin.CoreTransitions[0]))).ToList();
        for (int left = DrawCount(layout.MinSpecialRooms, layout.MaxSpecialRooms); left > 0 && candidates.Count > 0; left--)
        {
            var candidate = Draw(candidates);
            candidate.Room.Type = _specialRooms?.IsValid() == true
                ? _specialRooms.GetRandomValueOtherThan(candidate.Beside.Type)
                : EncounterType.Combat;
            candidates.Remove(candidate);
        }
    }

    /// <summary>A generated branch: the core room that it leaves, and its rooms in walking order.</summary>
    private sealed record Branch(RoomInstance Origin, List<RoomInstance> BranchRooms);
}
