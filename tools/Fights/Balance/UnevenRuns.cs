using Fights.Players;
using Talvik.Roster;

namespace Fights.Balance;

/// <summary>
/// Whole runs against weaker and stronger rooms, with the word that players read of them, beside the shares of won runs on which the
/// economy was planned.
/// </summary>
internal sealed class UnevenRuns : ITask
{
    /// <summary>Points by which a share may differ from the plan.</summary>
    private const double Margin = 12;

    private static readonly Plan[] Plans =
    [
        new(Odds: 0.75f, Hand: null, Won: 94), new(0.75f, Skill.Middling, 98), new(0.75f, Skill.Good, 100),
        new(1, null, 65), new(1, Skill.Middling, 80), new(1, Skill.Good, 90),
        new(1.4f, null, 32), new(1.4f, Skill.Middling, 50), new(1.4f, Skill.Good, 70),
        new(2, null, 1), new(2, Skill.Middling, 3), new(2, Skill.Good, 6),
    ];

    public bool Run(int first, int count)
    {
        var squads = ITask.PlayAll(first, count, static (game, seed) => Array.ConvertAll(Plans, plan =>
        {
            bool isWon = new WholeRun(game).Play(seed, plan.Hand, plan.Odds).Won;
            return (isWon, Word: game.Service<CharacterDifficultyTierConfig>()
                .GetDifficultyTier(1000, (int)(1000 * Fight.UsualPower * plan.Odds)).TierName);
        }));
        bool allFit = true;
        foreach (var (i, plan) in Plans.Index())
        {
            double won = 100.0 * squads.Count(squad => squad[i].isWon) / squads.Length;
            bool fits = Math.Abs(won - plan.Won) <= Margin;
            Console.WriteLine($"{(fits ? ' ' : '!')} rooms at {plan.Odds:f2} of the usual, {squads[0][i].Word}, {Skill.NameOf(plan.Hand)}: "
                + $"{won,3:f0} % of {squads.Length} won, planned {plan.Won}");
            allFit &= fits;
        }
        return allFit;
    }

    /// <param name="Hand">None for auto-play.</param>
    private sealed record Plan(float Odds, Skill? Hand, double Won);
}
