using Engine.Content;
using Talvik.Encounters;

namespace Talvik.Generation;

/// <summary>A room that can be loaded. Its theme, kind and doors decide where in a realm it fits.</summary>
public sealed class DungeonRoomDefinition : Asset
{
    [Authored(Required = true)] public SceneTemplate Scene = null!;

    /// <summary>Whether the room can be the first of a run.</summary>
    public bool IsStartingRoom;
    public EncounterType Type;
    public DungeonTheme? Theme;

    /// <summary>The same place with other doors. Players know it again.</summary>
    public DungeonRoomDefinition? Twin;

    /// <summary>All twins are one place, also those that only a third one joins.</summary>
    public DungeonRoomDefinition Place => Twin?.Place ?? this;

    /// <summary>The room's doors.</summary>
    public List<RoomTransition> Transitions = [];

    public IEnumerable<RoomTransition> CoreDoors => Transitions.Where(static door => !door.ToBranch);
    public IEnumerable<RoomTransition> BranchDoors => Transitions.Where(static door => door.ToBranch);
}

/// <summary>A door of a room.</summary>
public sealed class RoomTransition
{
    /// <summary>The door's id in the room's scene.</summary>
    public string DoorId = "";

    /// <summary>Leads into a branch, not along the main way.</summary>
    public bool ToBranch;

    /// <summary>The side on which the door is offered when the party chooses.</summary>
    public TransitionDirection Direction;

    /// <summary>Theme of the branch behind the door.</summary>
    public DungeonTheme? BranchTheme;
}

public enum TransitionDirection
{
    Left = 0,
    Middle = 1,
    Right = 2,
}
