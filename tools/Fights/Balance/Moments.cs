using Engine.Content;
using Fights.Players;
using Talvik.Encounters;

namespace Fights.Balance;

/// <summary>
/// Every mini-boss against rested squads, by auto-play, a middling and a good hand. The great blows of each must be felt, and alone lose no fight.
/// </summary>
internal sealed class Moments : ITask
{
    private const int HighestLevel = 30;
    private const float Odds = 0.85f, Longest = 300;

    /// <summary>A hero with less health left makes the player look up.</summary>
    internal const float Danger = 0.4f;

    public bool Run(int first, int count)
    {
        var all = ITask.PlayAll(first, count, static (game, seed) => PlayAll(game, seed).ToList());
        foreach (var foe in all.SelectMany(static fights => fights).GroupBy(static fight => fight.Foe).OrderBy(static foe => foe.Key))
        {
            Console.WriteLine($"{foe.Key}, {foe.Average(static fight => fight.Seconds):f0} s");
            foreach (var hand in foe.GroupBy(static fight => fight.Hand)) Tell(hand.Key, [.. hand]);
        }
        return true;
    }

    private static void Tell(Skill? hand, Outcome[] fights)
    {
        Console.WriteLine($"  {(hand == null ? "auto-play" : hand == Skill.Good ? "good" : "middling"),-9} {Share(static fight => fight.IsWon),3:f0} % won, "
            + $"somebody in danger in {Share(static fight => fight.Lowest < Danger),3:f0} %, fallen in {Share(static fight => fight.Lowest <= 0),3:f0} %; "
            + $"lowest {100 * fights.Average(static fight => fight.Lowest),2:f0}, left {100 * fights.Average(static fight => fight.Left),3:f0} % of health; "
            + $"{fights.Average(static fight => fight.Stopped):f1} of {fights.Average(static fight => fight.Rings):f1} rings stopped");

        double Share(Func<Outcome, bool> fits) => 100.0 * fights.Count(fits) / fights.Length;
    }

    private static IEnumerable<Outcome> PlayAll(FightGame game, int seed) =>
        from foes in game.Assets.All<EncounterEvent>()
        where foes.AssetName.StartsWith("fights/") && foes.AllEnemies().Any(WholeRun.IsMiniBoss)
        from hand in (Skill?[])[null, Skill.Middling, Skill.Good]
        select Play(game, foes, seed, hand, Odds);

    /// <param name="odds">The room's power beside the squad's.</param>
    internal static Outcome Play(FightGame game, EncounterEvent foes, int seed, Skill? hand, float odds)
    {
        var random = new Random(seed);
        var squad = WholeRun.DrawSquad(game, random);
        int level = random.Next(HighestLevel + 1);
        foreach (var hero in squad) game.Train(hero, level, random);
        var fight = Fight.First(game, squad, foes, seed, odds);
        IPlayer player = hand == null ? new AutoPlay(game) : new HandPlay(game, hand);
        fight.Play(player, Longest);
        string foe = (foes.AllEnemies().FirstOrDefault(WholeRun.IsMiniBoss) as Asset ?? foes).AssetName;
        return new Outcome(foe, hand, fight.Seconds, fight.Lowest, fight.Health, fight.IsWon,
            fight.Ledger.RingsStopped, fight.Ledger.RingsStopped + fight.Ledger.RingsLanded,
            player is HandPlay byHand ? byHand.Waits(fight.Seconds).Max() : 0);
    }

    /// <param name="Hand">None for auto-play.</param>
    /// <param name="LongestWait">Seconds in which the hand had nothing to do.</param>
    internal sealed record Outcome(
        string Foe, Skill? Hand, float Seconds, float Lowest, float Left, bool IsWon, int Stopped, int Rings, float LongestWait);
}
