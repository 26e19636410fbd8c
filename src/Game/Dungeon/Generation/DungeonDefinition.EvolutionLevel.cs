using Talvik.Quests;

namespace Talvik.Generation;

public sealed partial class DungeonDefinition
{
    /// <summary>What a realm is like after the player has raised it to a level.</summary>
    public sealed class EvolutionLevel
    {
        /// <summary>Fulfilling it raises the realm further.</summary>
        public RealmQuest? Quest;

        /// <summary>Of the rooms on branches; also the power that is recommended.</summary>
        public int BranchPowerLevel;

        /// <summary>Take the place of the realm's pools on all levels above this one.</summary>
        public EncounterEventPool? EncounterEventPoolOverride;
        public EncounterEventPool? MiniBossPoolOverride;
        public EncounterRewardPool? EncounterRewardPoolOverride;
        public EncounterRewardPool? MiniBossRewardPoolOverride;
        public EncounterRewardPool? TreasureRewardPoolOverride;

        public EvolutionLevel Clone() => (EvolutionLevel)MemberwiseClone();
    }
}
