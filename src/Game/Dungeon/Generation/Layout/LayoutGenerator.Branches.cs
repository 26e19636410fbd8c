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
        while (branches.Count < count && DrawOrigin(HasOwnTheme) is { } origin)
        {
            int length = DrawCount(layout.MinBranchLength, layout.MaxBranchLength + 1);
            List<RoomInstance> rooms = [];
            while (rooms.Count < length) rooms.Add(BuildBranchRoom());
            Attach(origin, rooms);
            branches.Add(new Branch(origin, rooms));
        }
        return branches;

        // Else a run could lead through the same place twice.
        bool HasOwnTheme(RoomInstance room) => !_coreRooms.Values.Any(other =>
            other.BranchTransitions.Count > 0 && SideThemes(other).Intersect(SideThemes(room)).Any());
    }

    private RoomInstance BuildBranchRoom() => new() { PowerLevel = LevelData?.BranchPowerLevel ?? 0, MaxBranches = 0 };

    private IEnumerable<DungeonTheme?> SideThemes(RoomInstance room) => roomDatabase
        .GetRoomDefinitions(room.Theme, room.Type, room.IsStartingRoom, room.CoreTransitions.Count, branchPoints: 1)
        .SelectMany(static scene => scene.BranchDoors).Select(static door => door.BranchTheme);

    /// <summary>
    /// A core room with space for one more branch: first of all the one before a rest, which is a choice only if something else can be had
    /// for it, and then those that have none yet.
    /// </summary>
    private RoomInstance? DrawOrigin(Predicate<RoomInstance>? wish = null)
    {
        var free = _coreRooms.Values.Where(static room => room.MaxBranches > room.BranchTransitions.Count && room.CoreTransitions.Count > 0)
            .Where(room => wish?.Invoke(room) != false).ToList();
        var unbranched = free.FindAll(static room => room.BranchTransitions.Count == 0);
        return unbranched.Find(static room => LeadsToRest(room)) ?? (free.Count == 0 ? null : Draw(unbranched.Count > 0 ? unbranched : free));
    }

    private static bool LeadsToRest(RoomInstance room) => room.CoreTransitions is [{ Type: EncounterType.Healing }, ..];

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
    /// A special room is of another kind than the main room beside it: a fork is a choice. No way has more than one rest, and whoever rests
    /// misses a find: a side path beside a rest leads around it, and one that heals leads on through a fight like the one beside it, and
    /// around the rest behind that. A rest on a side path has no chest.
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
            room.Type = _specialRooms?.IsValid() != true ? EncounterType.Combat
                : _specialRooms.GetRandomValueOtherThan(CanRestBefore(beside) ? [beside.Type] : [beside.Type, EncounterType.Healing]);
            if (room.Type == EncounterType.Healing) RestNow(room, branch, beside);
            else if (beside.Type == EncounterType.Healing) branch.BranchRooms[^1].CoreTransitions[0] = beside.CoreTransitions[0];
        }
    }

    /// <summary>
    /// Where side paths of one theme alone are open, the only choice of a run would come late. A rest before the mini-boss leads around that
    /// other fork, so it may have the same theme, and makes no run longer.
    /// </summary>
    private void AddEarlyRest(List<Branch> branches)
    {
        if (branches.Count >= layout.MaxBranches || DrawOrigin(static room => CanRestBefore(room.CoreTransitions[0])) is not { } origin) return;
        var rest = BuildBranchRoom();
        rest.Type = EncounterType.Healing;
        Attach(origin, [rest]);
        var branch = new Branch(origin, [rest]);
        RestNow(rest, branch, origin.CoreTransitions[0]);
        branches.Add(branch);
    }

    /// <summary>Nobody is led around a room in which the story goes on.</summary>
    private static bool CanRestBefore(RoomInstance room) => LeadsToRest(room) && room.Dialogue == null;

    /// <summary>
    /// The fight behind such a rest is of the kind that its way leads around, but a side path's own purse lies there: with the same loot both ways
    /// would promise the same, and with a keeper's riches this one would beat the other in everything.
    /// </summary>
    private void RestNow(RoomInstance rest, Branch branch, RoomInstance missed)
    {
        rest.OverrideRewards = true;
        var fight = BuildBranchRoom();
        (fight.Type, fight.HasPurse) = (missed.Type, missed.Type == EncounterType.MiniBoss);
        fight.CoreTransitions.Add(missed.CoreTransitions[0].CoreTransitions[0]);
        branch.BranchRooms[^1].CoreTransitions[0] = fight;
        branch.BranchRooms.Add(fight);
    }

    /// <summary>A generated branch: the core room that it leaves, and its rooms in walking order.</summary>
    private sealed record Branch(RoomInstance Origin, List<RoomInstance> BranchRooms);
}
