using Talvik.Host;
using Talvik.Roster;
using Talvik.Squad;

namespace Runs;

/// <summary>
/// Tells whether the preview's word for a squad says how its run will go: by auto-play, on the main way, without revives.
/// </summary>
internal static class Ratings
{
    /// <returns>Whether each rating wins more often than the one below it.</returns>
    public static bool Print(string content, int runs, int firstSeed)
    {
        var outcomes = WindowlessGame.SideBySide(runs, Environment.ProcessorCount, i => Play(content, firstSeed + i));
        List<double> shares = [];
        foreach (var alike in outcomes.OrderBy(static run => run.Rank).GroupBy(static run => run.Rating))
        {
            shares.Add(alike.Average(static run => run.Won ? 100 : 0));
            Console.WriteLine($"{alike.Key,-10} {shares[^1],3:0} % of {alike.Count()} runs won");
        }
        return shares.SequenceEqual(shares.Order());
    }

    private static (string? Rating, int Rank, bool Won) Play(string content, int seed)
    {
        using var game = new WindowlessGame(new WindowlessOptions(content) { Seed = seed });
        var realm = AnySquad.PrepareAutoPlay(game, new Random(seed));
        var squad = game.Service<SquadService>();
        var rating = new SquadRatingModel(squad.CurrentSquadCharacters, squad.CurrentSquadPowerLevel, realm,
            game.Service<CharacterDifficultyTierConfig>());

        var player = new RunPlayer(game);
        player.Enter(realm);
        player.Until(() => game.Ui.TryFind("page/dots") != null);
        return (rating.Rating, rating.Steps.FindIndex(static step => step.IsCurrent), game.Ui.TryFind("page/victory") != null);
    }
}
