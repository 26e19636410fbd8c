using Engine.Content;
using Talvik.Abilities;
using Talvik.Encounters;
using Talvik.Entities;
using Talvik.Run;
using static Talvik.Generation.DungeonInstanceDefinition;

namespace Talvik.Generation;

/// <summary>How a realm is laid out: its authored rooms, and the rules for the branches that grow from them.</summary>
public sealed partial class DungeonDefinition : Asset
{
    /// <summary>Theme of all rooms that have none of their own.</summary>
    public DungeonTheme? Theme;

    /// <summary>Fights of combat and treasure rooms, and of boss and mini-boss rooms.</summary>
    public EncounterEventPool? EncounterEventPool;
    public EncounterEventPool? MiniBossPool;

    /// <summary>Rewards of combat, boss, healing and narrative rooms; of mini-boss rooms; of treasure rooms.</summary>
    public EncounterRewardPool? EncounterRewardPool;
    public EncounterRewardPool? MiniBossRewardPool;
    public EncounterRewardPool? TreasureRewardPool;

    /// <summary>Ranges of the number of branches and of the rooms in each, both ends included.</summary>
    public int MinBranches;
    public int MaxBranches;
    public int MinBranchLength;
    public int MaxBranchLength;

    /// <summary>The most branches that may leave one room.</summary>
    public int MaxBranchesPerRoom;

    /// <summary>The rooms of the main way. Exactly one has no room before it, and no door leads back.</summary>
    public RoomDefinition[] Rooms = [];

    /// <summary>One for each level that the player has raised the realm to, from level 0.</summary>
    public List<EvolutionLevel> EvolutionLevels = [];

    /// <summary>Room kinds that some generated rooms are turned into.</summary>
    public SpecialRoomConfigPool? SpecialRoomConfigPool;

    /// <summary>Range of the number of special rooms; the maximum itself is never drawn.</summary>
    public int MinSpecialRooms;
    public int MaxSpecialRooms;

    /// <summary>Things that stand among the foes of some fights, which go differently for that. The first introduces itself best.</summary>
    public List<EnemyConfig> Wildcards = [];

    /// <summary>
    /// The first level whose runs have them, counted from 0. Before that fights also begin as they are written, so that lessons find what they
    /// speak of.
    /// </summary>
    public int FirstLevelWithWildcards;

    /// <summary>
    /// The first level in which two foes ask for different things in a row, counted from 0. Before that players learn to answer one after the other.
    /// Left out, that never happens.
    /// </summary>
    public int FirstLevelWithPairs = int.MaxValue;

    /// <summary>How many levels, from the first, are for players who are new to that: there foes who ask at once strike no harder for it.</summary>
    public int GentleLevels;

    /// <summary>Cast on the party in every healing room.</summary>
    public Ability? HealingRoomAbility;

    /// <summary>Beyond the last level a realm stays as it is there, but has no quest. None for a realm without levels.</summary>
    public EvolutionLevel? GetEvolutionLevelData(int evolutionLevel)
    {
        if (evolutionLevel < EvolutionLevels.Count) return EvolutionLevels.ElementAtOrDefault(Math.Max(0, evolutionLevel));
        var beyond = EvolutionLevels.LastOrDefault()?.Clone();
        beyond?.Quest = null;
        return beyond;
    }

    /// <summary>Draws a new level for the realm.</summary>
    /// <param name="evolutionLevel">The authored level that was used.</param>
    /// <param name="lastRun">If there was one, the level leads through other places and fights as far as it can.</param>
    /// <returns>The starting room; none when the authored rooms have no single beginning.</returns>
    public EncounterConfig? GenerateEncounterConfigs(
        DungeonRoomDatabase roomDatabase, DungeonState currentState, out int evolutionLevel, GeneratedDungeonData? lastRun = null)
    {
        var generator = new LayoutGenerator(this, roomDatabase, currentState.EvolutionLevel, lastRun);
        var start = generator.Generate();
        evolutionLevel = start == null ? 0 : generator.Level;
        return start;
    }
}
