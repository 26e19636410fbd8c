namespace Talvik.Generation;

/// <summary>The pools that a realm draws from at one of its levels.</summary>
internal sealed record ContentPools(EncounterEventPool? EncounterEventPool, EncounterRewardPool? EncounterRewardPool,
    EncounterEventPool? MiniBossPool, EncounterRewardPool? MiniBossRewardPool, EncounterRewardPool? TreasureRewardPool)
{
    /// <summary>A level's overrides hold from the level after it, until a later level overrides the same pool.</summary>
    public static ContentPools Of(DungeonDefinition layout, int level) => layout.EvolutionLevels.Take(level).Aggregate(
        new ContentPools(layout.EncounterEventPool, layout.EncounterRewardPool, layout.MiniBossPool, layout.MiniBossRewardPool,
            layout.TreasureRewardPool),
        static (pools, passed) => new ContentPools(
            passed.EncounterEventPoolOverride ?? pools.EncounterEventPool,
            passed.EncounterRewardPoolOverride ?? pools.EncounterRewardPool,
            passed.MiniBossPoolOverride ?? pools.MiniBossPool,
            passed.MiniBossRewardPoolOverride ?? pools.MiniBossRewardPool,
            passed.TreasureRewardPoolOverride ?? pools.TreasureRewardPool));
}
