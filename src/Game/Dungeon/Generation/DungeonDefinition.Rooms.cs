using Engine.Content;
using Talvik.Common.Data;
using Talvik.Dialogue;
using Talvik.Encounters;

namespace Talvik.Generation;

public sealed partial class DungeonDefinition
{
    /// <summary>An authored room. What it does not override is drawn.</summary>
    public sealed class RoomDefinition
    {
        public SerializableGuid NodeId;

        /// <summary>Shown on entering, if there is any.</summary>
        public string RoomTitle = "";
        public DialogueGraph? Dialogue;

        /// <summary>What is said when its fight is won for the first time.</summary>
        public DialogueGraph? Afterword;
        public EncounterType Type;
        public bool OverrideEncounter;
        public EncounterEvent? Encounter;
        public bool OverrideRewards;
        public EncounterReward Rewards;
        public bool OverrideTheme;
        public DungeonTheme? Theme;
        public bool OverrideRoom;
        public DungeonRoomDefinition? Room;
        public bool OverrideNavigationText;

        /// <summary>Text above the doors while the party chooses one.</summary>
        public string NavigationText = "";

        /// <summary>The rooms behind its doors, in their order.</summary>
        public SerializableGuid[] NextRooms = [];
        public bool CanBranch;
        public bool Locked;

        /// <summary>Counts as part of a branch.</summary>
        public bool IsBranch;

        /// <summary>The room's position in the author's graph.</summary>
        public Vector3 NodePosition;
    }

    /// <summary>Changes one of the authored rooms while a quest is on.</summary>
    public sealed class RoomOverride
    {
        /// <summary>The room to change: its index on the way from the starting room through each room's first door.</summary>
        public int RoomIndex;
        public bool OverrideRoomType;
        public EncounterType Type;
        public bool OverridePowerLevel;
        public int PowerLevel;
        public bool OverrideEncounter;
        public EncounterEvent? Encounter;
        public bool OverrideRewards;
        public EncounterReward Rewards;
        public bool OverrideDialogue;
        public DialogueGraph? Dialogue;

        /// <summary>Left out, the room keeps its own.</summary>
        public DialogueGraph? Afterword;
    }

    /// <summary>A branch that is there while a quest is on.</summary>
    public sealed class BranchDefinition
    {
        /// <summary>The branch's rooms, in the order in which they are walked.</summary>
        public List<BranchRoomDefinition> Rooms = [];
    }

    public sealed class BranchRoomDefinition
    {
        public string RoomTitle = "";
        public DialogueGraph? Dialogue;
        public EncounterType Type;
        public int PowerLevel;
        public EncounterEvent? Encounter;
        public EncounterReward Rewards;
        [Authored(Required = true)] public DungeonRoomDefinition Room = null!;
        public string NavigationText = "";
    }
}
