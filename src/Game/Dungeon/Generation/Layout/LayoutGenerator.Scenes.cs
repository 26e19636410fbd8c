using Engine.Content;
using Engine.Diagnostics;

namespace Talvik.Generation;

internal sealed partial class LayoutGenerator
{
    /// <summary>
    /// Prefers the scenes whose side doors have the themes of the room's authored branches, and among them those that neither this run nor
    /// the last two have shown.
    /// </summary>
    private DungeonRoomDefinition? ChooseCoreScene(RoomInstance room)
    {
        var (doors, branches) = (room.CoreTransitions.Count, room.BranchTransitions.Count);
        var candidates = roomDatabase.GetRoomDefinitions(room.Theme, room.Type, room.IsStartingRoom, doors, branches);
        var wanted = AuthoredBranchThemes(room);
        int best = candidates.Select(Score).DefaultIfEmpty(-1).Max();
        if (best != wanted.Count)
            Log.Error($"Couldn't find room of type {room.Type} and theme {room.Theme} with {doors} transitions and {branches} branch points"
                + $" matching themes {string.Join(", ", wanted)}");
        if (candidates.Count == 0) return null;
        candidates = candidates.FindAll(scene => Score(scene) == best);
        candidates = Prefer(candidates, scene => _coreRooms.Values.All(other => other.RoomScene != scene));
        candidates = Prefer(candidates, scene => !IsAmong(lastRun?.Places, scene));
        return Draw(Prefer(candidates, scene => !IsAmong(lastRun?.FormerPlaces, scene)));

        int Score(DungeonRoomDefinition scene) => wanted.GroupBy(static theme => theme)
            .Sum(same => Math.Min(same.Count(), scene.BranchDoors.Count(door => door.BranchTheme == same.Key)));
    }

    private bool IsAmong(List<SceneTemplate?>? visited, DungeonRoomDefinition room) => visited is { Count: > 0 }
        && roomDatabase.GetAllContents().Exists(other => other.Place == room.Place && visited.Contains(other.Scene));

    /// <summary>All, if none is as wished.</summary>
    private static List<DungeonRoomDefinition> Prefer(List<DungeonRoomDefinition> scenes, Predicate<DungeonRoomDefinition> wish) =>
        scenes.FindAll(wish) is [_, ..] preferred ? preferred : scenes;

    /// <summary>The generated branches take the themes of the side doors that the authored branches leave free, in door order.</summary>
    private void ChooseBranchScenes(RoomInstance origin, IEnumerable<Branch> branches)
    {
        var themes = origin.RoomScene?.BranchDoors.Select(door => door.BranchTheme ?? layout.Theme).ToList() ?? [];
        foreach (var taken in AuthoredBranchThemes(origin)) themes.Remove(taken);
        foreach (var (index, branch) in branches.Index())
        {
            if ((themes.ElementAtOrDefault(index) ?? layout.Theme) is not { } theme) continue;
            foreach (var room in branch.BranchRooms)
            {
                room.Theme = theme;
                room.PowerLevel = Math.Min(room.PowerLevel, theme.PowerLevelCap);
                room.RoomScene = roomDatabase.GetRoomDefinition(theme, room.Type, isStartingRoom: false, transitions: 1, branchPoints: 0);
                room.Locked = realmLevel < theme.EvolutionLevelRequired; // not Level: the last quest may open a branch too
                room.EvolutionLevelRequired = theme.EvolutionLevelRequired;
            }
        }
    }

    /// <summary>Valid until the room's generated branches get their scenes.</summary>
    private static List<DungeonTheme?> AuthoredBranchThemes(RoomInstance room) =>
        [.. room.BranchTransitions.Where(static first => first is { RoomDefinition: null, RoomScene: not null })
            .Select(static first => first.Theme)];
}
