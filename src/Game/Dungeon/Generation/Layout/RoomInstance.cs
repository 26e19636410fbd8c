using Talvik.Dialogue;
using Talvik.Encounters;

namespace Talvik.Generation;

/// <summary>A room while its layout is being built.</summary>
internal sealed class RoomInstance
{
    /// <summary>The authored node of a core room; none on a branch.</summary>
    public DungeonDefinition.RoomDefinition? RoomDefinition;
    public string RoomTitle = "";
    public DialogueGraph? Dialogue;
    public DialogueGraph? Afterword;
    public EncounterType Type;
    public int PowerLevel;
    public DungeonTheme? Theme;
    public bool IsStartingRoom;
    public bool OverrideEncounter;
    public EncounterEvent? Encounter;
    public bool OverrideRewards;
    public EncounterReward Rewards;

    /// <summary>It pays like an ordinary fight, whoever waits there.</summary>
    public bool HasPurse;
    public DungeonRoomDefinition? RoomScene;

    /// <summary>The rooms behind the main doors, and the first rooms of the branches that leave here.</summary>
    public List<RoomInstance> CoreTransitions = [];
    public List<RoomInstance> BranchTransitions = [];

    /// <summary>How many branches may leave this room.</summary>
    public int? MaxBranches;
    public bool Locked;
    public int? EvolutionLevelRequired;
    public string? NavigationTextOverride;
}
