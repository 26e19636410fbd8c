using Fights.Players;

namespace Fights.Balance;

/// <summary>Whole runs against weaker and stronger rooms, beside the shares of won runs on which the economy was planned.</summary>
internal sealed class UnevenRuns : ITask
{
    /// <summary>Points by which a share may differ from the plan.</summary>
    private const double Margin = 12;

    private static readonly Plan[] Plans =
    [
        new(Odds: 0.75f, IsAuto: true, Won: 94), new(0.75f, false, 100),
        new(1.25f, true, 32), new(1.25f, false, 64),
        new(2, true, 1), new(2, false, 6),
    ];

    public bool Run(int first, int count)
    {
        var squads = ITask.PlayAll(first, count, static (game, seed) =>
            Array.ConvertAll(Plans, plan => new WholeRun(game).Play(seed, plan.IsAuto ? null : Skill.Good, plan.Odds).Won));
        bool allFit = true;
        foreach (var (i, plan) in Plans.Index())
        {
            double won = 100.0 * squads.Count(squad => squad[i]) / squads.Length;
            bool fits = Math.Abs(won - plan.Won) <= Margin;
            Console.WriteLine($"{(fits ? ' ' : '!')} rooms at {plan.Odds:f2} of the usual, {(plan.IsAuto ? "auto-play" : "good play")}: "
                + $"{won,3:f0} % of {squads.Length} won, planned {plan.Won}");
            allFit &= fits;
        }
        return allFit;
    }

    private sealed record Plan(float Odds, bool IsAuto, double Won);
}
