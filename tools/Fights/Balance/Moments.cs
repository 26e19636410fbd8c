/*
 * Plays the encounters that hold at least one mini-boss, and prints for each a heading with the
 * mean time over all hands, then a line for each hand. Run does the grouping and Tell the sums; no
 * threshold is checked, and Run returns true in any case.
 */
using Fights.Players;

namespace Fights.Balance;

/// <summary>
/// Every mini-boss against rested squads, by auto-play, a middling and a good hand. The great blows of each must be felt, and alone lose no
/// fight.
/// </summary>
internal sealed class Moments : ITask
{
    /// <summary>
    /// The foes' power beside the usual. It is near what Fright sets for its strongest squads, 1 /
    /// 1.2 or about 0.83.
    /// </summary>
    private const float Odds = 0.85f;

    /// <summary>A hero with less health left makes the player look up.</summary>
    internal const float Danger = 0.4f;

    public bool Run(int first, int count)
    {
        var all = ITask.PlayAll(first, count, static (game, seed) =>
            RestedFight.PlayAll(game, seed, Odds, static foes => foes.AllEnemies().Any(static foe => foe.IsMiniBoss)));
        foreach (var foe in all.SelectMany(static fights => fights).GroupBy(static fight => fight.Foe).OrderBy(static foe => foe.Key))
        {
            Console.WriteLine($"{foe.Key}, {foe.Average(static fight => fight.Seconds):f0} s");
            // Auto-play has null as its hand, which GroupBy takes as a key like any other.
            foreach (var hand in foe.GroupBy(static fight => fight.Hand)) Tell(hand.Key, [.. hand]);
        }
        return true;
    }

    private static void Tell(Skill? hand, RestedFight[] fights)
    {
        // The values marked "at least" and "at most" come from a single fight, so one odd seed can
        // set them; the others are means or shares over all seeds.
        Console.WriteLine($"  {Skill.NameOf(hand),-9} {fights.Average(static fight => fight.Seconds),2:f0} s, {fights.Min(static fight => fight.Seconds):f0} at least, {Share(static fight => fight.IsWon),3:f0} % won, "
            + $"somebody in danger in {Share(static fight => fight.Lowest < Danger),3:f0} %, "
            + $"fallen in {Share(static fight => fight.HasFallen),3:f0} %; "
            + $"lowest {100 * fights.Average(static fight => fight.Lowest),2:f0}, "
            + $"left {100 * fights.Average(static fight => fight.Left),3:f0} % of health; "
            + $"{fights.Average(static fight => fight.Stopped):f1} of {fights.Average(static fight => fight.Rings):f1} rings stopped; "
            + $"second half {fights.Average(static fight => fight.Lead.Seconds):f0} s, {fights.Min(static fight => fight.Lead.Seconds):f0} at least, "
            + $"{fights.Average(static fight => fight.Lead.Rings):f1} rings; "
            + $"one card took {100 * fights.Max(static fight => fight.Lead.MostAtOnce):f0} % at most");

        // The 100.0 keeps fractions: two of three fights print as 67, where whole numbers would
        // give 66.
        double Share(Func<RestedFight, bool> fits) => 100.0 * fights.Count(fits) / fights.Length;
    }
}
