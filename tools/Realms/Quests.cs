using Talvik.Encounters;
using Talvik.Generation;
using Talvik.Host;
using Talvik.Quests;
using Talvik.Run;
using Talvik.Worlds;

namespace Realms;

/// <summary>How many runs each realm level takes whoever clears the main way, and how much of its quest each run brings.</summary>
public static class Quests
{
    /// <summary>A realm's story is told up to this level, and each boss on the way there opens the next one.</summary>
    private const int StoryLevels = 5;

    /// <summary>The most runs that a later level may take.</summary>
    private const int MostRuns = 3;

    public static List<Level> Measure(WindowlessGame game, int players)
    {
        var dungeons = game.Service<DungeonService>();
        List<Level> levels = [];
        var realms = game.Assets.All<WorldDefinition>().OrderBy(static world => world.Order).Select(static world => world.DungeonDefinition!);
        foreach (var realm in realms)
            while (dungeons.GetCurrentQuest(realm) is { } quest)
            {
                int number = dungeons.GetDungeonState(realm).EvolutionLevel + 1;
                levels.Add(new Level(realm.Id, number, quest, Play(MainWay), Play(Richest)));
                dungeons.DebugIncreaseRealmLevel(realm);

                List<List<float>> Play(Func<IQuestObjective, EncounterConfig, float> way) =>
                    [.. Enumerable.Range(0, players).Select(_ => Quests.Play(realm, quest, way))];
            }
        return levels;
    }

    /// <summary>What each run of one player brings, until the quest is done.</summary>
    private static List<float> Play(DungeonInstanceDefinition realm, RealmQuest quest, Func<IQuestObjective, EncounterConfig, float> way)
    {
        List<float> runs = [];
        while (runs.Sum() < quest.TargetValue && runs.Count <= MostRuns)
        {
            realm.ClearGeneratedLevel();
            realm.PrerollLoot();
            runs.Add(way(quest.Objective, realm.Encounter));
        }
        return runs;
    }

    private static float MainWay(IQuestObjective objective, EncounterConfig first) => Layouts.MainWay(first).Sum(room => Gain(objective, room));

    /// <summary>What somebody gets who takes each door that the quest marks.</summary>
    private static float Richest(IQuestObjective objective, EncounterConfig room) =>
        Gain(objective, room) + room.Transitions.Select(next => Richest(objective, next)).DefaultIfEmpty().Max();

    private static float Gain(IQuestObjective objective, EncounterConfig room) => objective switch
    {
        KillEnemyObjective => room.Event?.AllEnemies().Count(foe =>
            objective.CanProgress(new EncounterConfig { Event = new EncounterEvent { FrontRowObjects = [foe] } })) ?? 0,
        CollectItemObjective => room.EncounterReward.Loot?
            .Where(loot => objective.CanProgress(new EncounterConfig { EncounterReward = new EncounterReward { Loot = [loot] } }))
            .Sum(static loot => loot.Quantity) ?? 0,
        _ => objective.CanProgress(room) ? 1 : 0,
    };

    public sealed record Level(string Realm, int Number, RealmQuest Quest, List<List<float>> Players, List<List<float>> Curious)
    {
        private IEnumerable<float> Gains => Players.SelectMany(static runs => runs);

        /// <summary>Nobody needs more runs than the level may take.</summary>
        public bool Holds => Players.Max(static runs => runs.Count) <= (Number <= StoryLevels ? 1 : MostRuns);

        public override string ToString() => $"{Realm,-16} {Number}  {Quest.QuestObjectiveText,-22} {Quest.TargetValue,3}   "
            + $"{Players.Average(static runs => runs.Count):0.0} runs, each brings {Gains.Min()} to {Gains.Max()}; "
            + $"{Curious.Count(static runs => runs.Count == 1) * 100 / Curious.Count} % of those who take marked doors need one"
            + (Holds ? "" : "  TOO LONG");
    }
}
