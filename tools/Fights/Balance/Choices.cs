using Fights.Players;

namespace Fights.Balance;

/// <summary>
/// Whole runs by two equally quick hands: one uses its cards as soon as they help and keeps one for the next great blow, the other sits on them until
/// a word on them says what to do. Both heal and call the party's friend. Whoever chooses has to win more runs, in less time.
/// </summary>
internal sealed class Choices : ITask
{
    /// <summary>Points of won runs and the share of time by which the first hand must be better.</summary>
    public const double MoreWon = 10, LessTime = 0.05;

    private static readonly Skill[] Hands = [Skill.Good, Skill.Obedient];

    public bool Run(int first, int count)
    {
        var runs = ITask.PlayAll(first, count, static (game, seed) => Array.ConvertAll(Hands, hand => new WholeRun(game).Play(seed, hand)));
        var (chooses, obeys) = (Tell("who chooses", runs, 0), Tell("who only obeys", runs, 1));
        return chooses.Won - obeys.Won >= MoreWon && chooses.Seconds <= obeys.Seconds * (1 - LessTime);
    }

    /// <summary>Time is compared room by room, among those that both hands have won: whoever loses soon is not quick.</summary>
    private static (double Won, double Seconds) Tell(string who, RunOutcome[][] runs, int hand)
    {
        double won = 100 * runs.Average(hands => hands[hand].Won ? 1 : 0);
        double seconds = runs.SelectMany(hands => hands[hand].Rooms.Take(hands.Min(static run => run.Won ? run.Rooms.Length : run.Rooms.Length - 1)))
            .Average(static room => room.Seconds);
        float[] damage = [.. Enumerable.Range(0, 3).Select(kind => runs.Sum(hands => hands[hand].Rooms.Sum(room => room.Damage[kind])))];
        Console.WriteLine($"{who,-14} wins {won,3:f0} % of {runs.Length} runs, {seconds:f1} s a fight; "
            + $"damage by plain attacks {100 * damage[0] / damage.Sum():f0} %, own abilities {100 * damage[1] / damage.Sum():f0} %, "
            + $"supercharges {100 * damage[2] / damage.Sum():f0} %");
        return (won, seconds);
    }
}
