using Talvik.Common.Collections;
using Talvik.Encounters;

namespace Talvik.Generation;

public sealed partial class DungeonDefinition
{
    /// <summary>Draws fights and rewards for the rooms of one theme in one layout. Each function counts its own limits.</summary>
    /// <param name="lastFights">Drawn only when a pool has no others left.</param>
    public sealed class ContentSelectors(EncounterEventPool? encounterEventPool, EncounterRewardPool? encounterRewardPool,
        EncounterEventPool? miniBossEventPool, EncounterRewardPool? miniBossRewardPool, EncounterRewardPool? treasureRewardPool,
        IReadOnlyList<EncounterEvent> lastFights)
    {
        public Func<EncounterEvent?> EncounterEvent { get; } = GetSelector(encounterEventPool, encounterEventPool?.GetWeightedRandom(lastFights));
        public Func<EncounterReward> EncounterReward { get; } = GetSelector(encounterRewardPool);
        public Func<EncounterEvent?> MiniBoss { get; } = GetSelector(miniBossEventPool, miniBossEventPool?.GetWeightedRandom(
            [.. lastFights, .. miniBossEventPool.Entries.Select(static entry => entry.Value).Where(fight => lastFights.Any(fight.IsLedAs))]));
        public Func<EncounterReward> MiniBossReward { get; } = GetSelector(miniBossRewardPool);
        public Func<EncounterReward> TreasureReward { get; } = GetSelector(treasureRewardPool);

        public static WeightedRandom<T>? GetWeightedRandom<T>(WeightedPoolDefinition<T>? weightedPool) where T : notnull =>
            weightedPool?.GetWeightedRandom();

        /// <summary>A function that draws from the pool, and gives the empty value once the pool is used up.</summary>
        /// <param name="random">Drawn from in place of a fresh one, to go on with limits that others have counted down.</param>
        public static Func<T?> GetSelector<T>(WeightedPoolDefinition<T>? weightedPool, WeightedRandom<T>? random = null) where T : notnull
        {
            random ??= GetWeightedRandom(weightedPool);
            return () => random?.IsValid() == true ? random.GetRandomValue() : default;
        }
    }
}
