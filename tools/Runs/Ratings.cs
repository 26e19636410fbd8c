using Fights.Balance;
using Talvik.Generation;
using Talvik.Host;
using Talvik.Roster;
using Talvik.Squad;

namespace Runs;

/// <summary>
/// Tells whether the preview's word for a squad says how its run will go: by auto-play, on the main way, without revives.
/// </summary>
internal static class Ratings
{
    private const int FullSquad = 5;

    /// <summary>A word that holds only on average misleads whoever brings an unusual squad.</summary>
    private static readonly (string Name, Func<RatedRun, bool> Fits)[] Kinds =
    [
        ("all", static _ => true),
        ("strong there", static run => run.Strong > run.Weak), ("weak there", static run => run.Weak > run.Strong),
        ("not full", static run => run.Heroes < FullSquad),
        .. WholeRun.Realms.Select(static realm => (realm, (Func<RatedRun, bool>)(run => run.Realm == realm))),
    ];

    /// <returns>Whether each rating wins more often than the one below it.</returns>
    public static bool Print(string content, int runs, int firstSeed)
    {
        var outcomes = WindowlessGame.SideBySide(runs, Environment.ProcessorCount, i => Play(content, firstSeed + i));
        List<double> shares = [];
        foreach (var alike in outcomes.OrderBy(static run => run.Rank).GroupBy(static run => run.Rating))
        {
            shares.Add(Share(alike));
            Console.WriteLine($"{alike.Key,-8} " + string.Join("   ", Kinds.Select(kind => $"{kind.Name}: {Tell([.. alike.Where(kind.Fits)])}")));
        }
        return shares.SequenceEqual(shares.Order());
    }

    private static string Tell(RatedRun[] runs) => runs.Length == 0 ? "none" : $"{Share(runs):0} % of {runs.Length} won";

    private static double Share(IEnumerable<RatedRun> runs) => runs.Average(static run => run.Won ? 100 : 0);

    private static RatedRun Play(string content, int seed)
    {
        using var game = new WindowlessGame(new WindowlessOptions(content) { Seed = seed });
        var realm = AnySquad.PrepareAutoPlay(game, new Random(seed));
        var squad = game.Service<SquadService>();
        var heroes = squad.CurrentSquadCharacters;
        var rating = new SquadRatingModel(heroes, squad.CurrentSquadPowerLevel, realm, game.Service<CharacterDifficultyTierConfig>());
        int strong = heroes.Count(hero => Modifier(hero, realm) > 1), weak = heroes.Count(hero => Modifier(hero, realm) < 1);

        var player = new RunPlayer(game);
        player.Enter(realm);
        player.Until(() => game.Ui.TryFind("page/dots") != null);
        return new RatedRun(rating.Rating ?? "", rating.Steps.FindIndex(static step => step.IsCurrent), Path.GetFileName(realm.AssetName),
            heroes.Count, strong, weak, Won: game.Ui.TryFind("page/victory") != null);
    }

    private static float Modifier(CharacterConfig hero, DungeonInstanceDefinition realm) =>
        realm.DungeonData.Cliques.ModifierOf(hero.StatsConfig?.Type);

    /// <param name="Rank">Of the rating, from the worst.</param>
    /// <param name="Strong">Members who are strong against the realm's foes.</param>
    private sealed record RatedRun(string Rating, int Rank, string Realm, int Heroes, int Strong, int Weak, bool Won);
}
