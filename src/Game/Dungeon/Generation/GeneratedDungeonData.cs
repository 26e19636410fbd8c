using Talvik.Entities;
using Talvik.Roster;

namespace Talvik.Generation;

public sealed partial class DungeonInstanceDefinition
{
    // STAND-IN: tells of the level that was drawn for the next run, instead of all fights that it may draw
    public GeneratedDungeonData DungeonData
    {
        get
        {
            var fights = ((EncounterEventPool?[])[DungeonDefinition.EncounterEventPool, DungeonDefinition.MiniBossPool]).OfType<EncounterEventPool>().SelectMany(static pool => pool.Entries);
            var enemies = fights.SelectMany(static entry => entry.Value.AllEnemies()).Distinct().ToList();
            return new GeneratedDungeonData
            {
                RecommendedPowerLevel = DungeonDefinition.EvolutionLevels.FirstOrDefault()?.BranchPowerLevel ?? 0,
                Enemies = enemies,
                Elements = [.. enemies.Select(static enemy => enemy.StatsConfig?.Type).OfType<ElementalType>().Distinct()],
            };
        }
    }

    public sealed class GeneratedDungeonData
    {
        public int RecommendedPowerLevel;
        public List<EnemyConfig> Enemies = [];
        public List<ElementalType> Elements = [];
    }
}
