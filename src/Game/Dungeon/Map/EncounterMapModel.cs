using Talvik.Encounters;

namespace Talvik.Map;

/// <summary>The rooms of a run as a grid: the last room in the first row, the run's first room in the last.</summary>
public sealed class EncounterMapModel
{
    public List<List<EncounterMapNodeModel>> Nodes = [];
}

/// <summary>One cell of the map: a room, pieces of path, or both.</summary>
public sealed class EncounterMapNodeModel
{
    public EncounterMapElementState State;
    public EncounterType Type;
    public List<EncounterMapPathModel> Paths = [];

    /// <summary>None in a cell that only carries paths.</summary>
    public EncounterConfig? Config;

    /// <summary>The party is in this room.</summary>
    public bool Occupied;

    /// <summary>The room counts for the quest, which still asks for something.</summary>
    public bool HasQuest;
    public bool RewardCollected;
}

public sealed class EncounterMapPathModel
{
    public EncounterMapElementState State;
    public EncounterPathDirection Direction;
}

public enum EncounterMapElementState
{
    /// <summary>A cell without a room, or a piece of path that is not drawn.</summary>
    Path = 0,
    Incomplete = 1,
    Complete = 2,
    Revealed = 3,
    Hidden = 4,
}

public enum EncounterPathDirection
{
    Up = 0,
    Down = 1,
    TopLeft = 2,
    TopRight = 3,
    BottomLeft = 4,
    BottomRight = 5,
}
