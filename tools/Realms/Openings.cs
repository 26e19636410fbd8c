using Talvik.Abilities;
using Talvik.Encounters;
using Talvik.Generation;
using Talvik.Host;
using Talvik.Run;

namespace Realms;

/// <summary>How often two fights that follow each other begin alike, at one level of a realm, on all ways that a squad could take.</summary>
/// <param name="SameFoe">The share in which the same foe has the first great blow.</param>
/// <param name="SameAnswer">
/// The share in which that asks for the same. Great bosses are left out: they come after a rest, and begin as they always do.
/// </param>
/// <param name="TooOften">The share of runs in which one foe begins more than two fights.</param>
/// <param name="Met">In how many fights of a run the commonest foe stands, on average.</param>
/// <param name="Crowded">The share of runs in which one kind of foe stands in more than two fights of a way.</param>
/// <param name="Commonest">Who does so most often.</param>
/// <param name="Again">The share of neighbouring fights that have a kind of foe in common.</param>
/// <param name="Answers">How many fights ask for what first.</param>
public sealed record Openings(string Realm, int Level, double SameFoe, double SameAnswer, double TooOften, double Met,
    double Crowded, string? Commonest, double Again, string Answers)
{
    /// <summary>The shares that players don't notice.</summary>
    private const double RarelySameFoe = 0.03, RarelySameAnswer = 0.3, RarelyTooOften = 0.03;

    /// <summary>Until then the first realm teaches few words, and each of them more than once.</summary>
    private const int HouseKnowsAllWords = 6;

    public bool Differ => SameFoe <= RarelySameFoe && TooOften <= RarelyTooOften
        && (SameAnswer <= RarelySameAnswer || (Realm == "haunted-house" && Level < HouseKnowsAllWords));

    /// <summary>Lays out every realm so many times at each of its levels.</summary>
    public static List<Openings> Measure(WindowlessGame game, int runs)
    {
        var dungeons = game.Service<DungeonService>();
        List<Openings> levels = [];
        foreach (var realm in game.Assets.All<DungeonInstanceDefinition>().Where(static realm => realm.DungeonDefinition.EvolutionLevels.Count > 1))
            do levels.Add(Measure(realm, dungeons.GetDungeonState(realm).EvolutionLevel + 1, runs));
            while (dungeons.DebugIncreaseRealmLevel(realm));
        return levels;
    }

    public override string ToString() =>
        $"{Realm,-16}{Level,2}: the same foe begins {100 * SameFoe,3:f0} %, with the same word {100 * SameAnswer,3:f0} %, "
        + $"one begins more than two fights in {100 * TooOften,3:f0} % of runs, and stands in {Met:f1}, "
        + $"in more than two in {100 * Crowded,3:f0} % ({Commonest}), in neighbours {100 * Again,3:f0} %. {Answers}";

    private static Openings Measure(DungeonInstanceDefinition realm, int level, int runs)
    {
        List<(FirstWord Word, EncounterConfig Room, EncounterConfig Next)> pairs = [];
        List<FirstWord> words = [];
        List<string> crowded = [];
        int tooOften = 0, met = 0;
        for (int run = 0; run < runs; run++)
        {
            realm.ClearGeneratedLevel();
            var ways = WaysFrom(realm.Encounter).ToList();
            if (ways.Exists(static way => way.CountBy(static room => FirstWordIn(room)!.Foe).Any(static foe => foe.Value > 2))) tooOften++;
            var (kind, most) = ways.SelectMany(static way => way.SelectMany(KindsIn).CountBy(static kind => kind))
                .MaxBy(static kind => kind.Value);
            met += most;
            if (most > 2) crowded.Add(kind);
            pairs.AddRange(ways.SelectMany(static way => way.Zip(way.Skip(1))).Distinct()
                .Select(static pair => (FirstWordIn(pair.First)!, pair.First, pair.Second)));
            words.AddRange(ways.SelectMany(static way => way).Distinct().Select(static room => FirstWordIn(room)!));
        }
        return new Openings(realm.Id, level,
            Share(pairs, static pair => pair.Word.Foe == FirstWordIn(pair.Next)!.Foe),
            Share(pairs.FindAll(static pair => !pair.Next.HasBoss()), static pair => pair.Word.Answer == FirstWordIn(pair.Next)!.Answer),
            (double)tooOften / runs, (double)met / runs,
            (double)crowded.Count / runs, crowded.GroupBy(static kind => kind).MaxBy(static kind => kind.Count())?.Key,
            Share(pairs, static pair => KindsIn(pair.Room).Intersect(KindsIn(pair.Next)).Any()),
            string.Join(", ", words.CountBy(static word => word.Answer).OrderBy(static answer => answer.Key)
                .Select(answer => $"{answer.Key} {100 * answer.Value / words.Count} %")));
    }

    private static double Share<T>(List<T> all, Predicate<T> isAlike) => (double)all.FindAll(isAlike).Count / all.Count;

    /// <summary>The fights of each way through a run. Those without an early great blow begin like no other.</summary>
    private static IEnumerable<List<EncounterConfig>> WaysFrom(EncounterConfig room)
    {
        List<EncounterConfig> here = FirstWordIn(room) == null ? [] : [room];
        return room.Transitions.Count == 0 ? [here] : room.Transitions.SelectMany(WaysFrom).Select(way => (List<EncounterConfig>)[.. here, .. way]);
    }

    /// <summary>Players take foes who look alike for the same.</summary>
    private static IEnumerable<string> KindsIn(EncounterConfig room) =>
        room.AllFoes().DistinctBy(static foe => foe.Icon).Select(static foe => foe.Name);

    private static FirstWord? FirstWordIn(EncounterConfig room) => room.FirstWord ?? GreatBlows.FirstWordsOf(room.AllFoes()).FirstOrDefault();
}
