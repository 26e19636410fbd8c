using Engine.Content;
using Talvik.Encounters;
using Talvik.Entities;
using Talvik.Roster;

namespace Talvik.Generation;

public sealed partial class DungeonInstanceDefinition
{
    /// <summary>What a generated level holds, for the screens before a run.</summary>
    public sealed class GeneratedDungeonData
    {
        /// <summary>Also the highest power that the core rooms of a run can have.</summary>
        public int RecommendedPowerLevel;

        /// <summary>With those of branches, and locked ones.</summary>
        public List<EncounterConfig> Rooms = [];
        public int TotalRooms;
        public List<SceneTemplate?> Places = [];

        /// <summary>Those of the run before.</summary>
        public List<SceneTemplate?> FormerPlaces = [];
        public List<EncounterEvent> Fights = [];
        public List<EnemyConfig> Wildcards = [];

        /// <summary>The realm level that the level was generated for.</summary>
        public int EvolutionLevel;

        /// <summary>The boss of the last room.</summary>
        public EnemyConfig? Boss;

        /// <summary>Each foe and each clique once, in the order in which a party meets them.</summary>
        public List<EnemyConfig> Enemies = [];
        public List<ElementalType> Elements = [];

        /// <summary>
        /// Those of the main way at this level, whichever of its fights a run draws: a hero who is strong in a realm stays so from run to
        /// run. Among all four, everybody would find somebody to be strong against.
        /// </summary>
        public FoeCliques Cliques = FoeCliques.None;

        public GeneratedDungeonData()
        {
        }

        /// <param name="pools">Those that the main way has drawn its fights from.</param>
        public GeneratedDungeonData(EncounterConfig startingRoom, int evolutionLevel, IEnumerable<EncounterEventPool> pools)
        {
            List<EncounterConfig> rooms = [startingRoom];
            for (int i = 0; i < rooms.Count; i++) rooms.AddRange([.. rooms[i].Transitions.Except(rooms)]);
            (Rooms, TotalRooms) = (rooms, rooms.Count);
            Places = rooms.ConvertAll(static room => room.Scene);
            Fights = [.. rooms.Select(static room => room.Event).OfType<EncounterEvent>()];
            Wildcards = [.. rooms.Select(static room => room.Wildcard).OfType<EnemyConfig>()];
            EvolutionLevel = evolutionLevel;
            var lastFight = rooms.FindLast(static room => room is { Event: not null, Transitions: [] })?.Event;
            Boss = lastFight?.AllEnemies().FirstOrDefault(static enemy => enemy.IsBoss);
            Enemies = [.. rooms.SelectMany(static room => room.Event?.AllEnemies() ?? []).Distinct()];
            Elements = ElementsOf(Enemies);
            var draws = pools.Select(static pool => pool.Entries.Select(static entry => entry.Value).ToArray()).ToList();
            var cliques = rooms.Where(static room => room is { IsBranch: false, Event: not null })
                .SelectMany(room => SharesOf(draws.Find(fights => fights.Contains(room.Event)) ?? [room.Event!]))
                .GroupBy(static foe => foe.Type, static foe => foe.Share)
                .Select(static shares => (Type: shares.Key, Power: shares.Sum()))
                .OrderByDescending(static clique => clique.Power).ThenBy(static clique => clique.Type.Name, StringComparer.Ordinal)
                .ToList();
            float half = cliques.Sum(static clique => clique.Power) / 2;
            Cliques = new FoeCliques(
                [.. cliques.Take(2).Select(static clique => clique.Type)], cliques.Find(clique => clique.Power > half).Type);
        }

        /// <summary>What each foe adds to a room that holds one of these fights.</summary>
        private static IEnumerable<(ElementalType Type, float Share)> SharesOf(EncounterEvent[] fights) =>
            from fight in fights
            let foes = fight.AllEnemies().ToList()
            from type in foes.Select(static foe => foe.StatsConfig?.Type).OfType<ElementalType>()
            select (type, 1f / foes.Count / fights.Length);

        /// <summary>Each clique of the foes once, in their order.</summary>
        public static List<ElementalType> ElementsOf(IEnumerable<EnemyConfig> enemies) =>
            [.. enemies.Select(static enemy => enemy.StatsConfig?.Type).OfType<ElementalType>().Distinct()];
    }
}
