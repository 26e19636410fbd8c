using Talvik.Quests;

namespace Talvik.Generation;

public sealed partial class DungeonDefinition
{
    /// <summary>What a realm is like after the player has raised it to a level.</summary>
    public sealed class EvolutionLevel
    {
        /// <summary>The quest that raises the realm to its next level.</summary>
        public RealmQuest? Quest;

        /// <summary>The power that is recommended: the rooms of the main way have no more.</summary>
        public int BranchPowerLevel;

        /// <summary>Pools that replace the realm's own on all levels above this one.</summary>
        public EncounterEventPool? EncounterEventPoolOverride;
        public EncounterEventPool? MiniBossPoolOverride;
        public EncounterRewardPool? EncounterRewardPoolOverride;
        public EncounterRewardPool? MiniBossRewardPoolOverride;
        public EncounterRewardPool? TreasureRewardPoolOverride;

        public EvolutionLevel Clone() => (EvolutionLevel)MemberwiseClone();
    }
}
