using Fights.Players;

namespace Fights.Balance;

/// <summary>
/// Whole runs by hands that differ in one thing: what they do with a ready card while nothing asks for it. At the pace of strangers one strikes,
/// and the other sits on its cards until a word says what to do: whoever chooses has to win more runs, in less time. A quick hand that keeps
/// something back has to beat one that never waits.
/// </summary>
internal sealed class Choices : ITask
{
    /// <summary>Points of won runs and the share of time by which whoever chooses must be better.</summary>
    public const double MoreWon = 10, LessTime = 0.05;

    private static readonly (string Name, Skill Skill)[] Hands =
    [
        ("who chooses", Skill.Unhurried), ("who only obeys", Skill.Unhurried with { OnlyObeys = true }), ("quick, keeps some", Skill.Good),
        ("quick, never waits", Skill.Hasty), ("who does what cards say", Skill.Unhurried with { FollowsCards = true }),
    ];

    /// <summary>
    /// Great blows in a hundred fights at most against which the last of them has had no card ready: nobody is punished for that. A few are left,
    /// because the only hero of a role fell meanwhile.
    /// </summary>
    private const double MostUnfair = 2;

    public bool Run(int first, int count)
    {
        var runs = ITask.PlayAll(first, count, static (game, seed) => Array.ConvertAll(Hands, hand => new WholeRun(game).Play(seed, hand.Skill)));
        var (chooses, obeys, keeps, hurries) = (Tell(runs, hand: 0), Tell(runs, hand: 1), Tell(runs, hand: 2), Tell(runs, hand: 3));
        Tell(runs, hand: 4);
        return 100 * runs.SelectMany(static hands => hands[4].Rooms).Average(static room => room.Questions.Unfair) <= MostUnfair
            && chooses.Won - obeys.Won >= MoreWon && chooses.Seconds <= obeys.Seconds * (1 - LessTime)
            && keeps.Won >= hurries.Won && keeps.Seconds <= hurries.Seconds * (1 - LessTime);
    }

    /// <summary>Time and health are compared room by room, among those that all hands have won: whoever loses soon is not quick.</summary>
    private static (double Won, double Seconds) Tell(RunOutcome[][] runs, int hand)
    {
        double won = 100 * runs.Average(hands => hands[hand].Won ? 1 : 0);
        RoomOutcome[] rooms = [.. runs.SelectMany(hands =>
            hands[hand].Rooms.Take(hands.Min(static run => run.Won ? run.Rooms.Length : run.Rooms.Length - 1)))];
        double seconds = rooms.Average(static room => room.Seconds);
        float[] damage = [.. Enumerable.Range(0, 3).Select(kind => runs.Sum(hands => hands[hand].Rooms.Sum(room => room.Damage[kind])))];
        float[] mana = [.. runs.SelectMany(hands => hands[hand].Rooms).SelectMany(static room => room.Mana).Order()];
        Console.WriteLine($"{Hands[hand].Name,-23} wins {won,3:f0} % of {runs.Length} runs, {seconds:f1} s a fight, the most hurt hero had {100 * rooms.Average(static room => room.Lowest):f0} % left; "
            + $"mana {mana[mana.Length / 10]:f0} to {mana[mana.Length * 9 / 10]:f0}, half of the time below {mana[mana.Length / 2]:f0}; "
            + $"damage by plain attacks {100 * damage[0] / damage.Sum():f0} %, own abilities {100 * damage[1] / damage.Sum():f0} %, "
            + $"supercharges {100 * damage[2] / damage.Sum():f0} %; {Questions.TellUnfair([.. runs.SelectMany(hands => hands[hand].Rooms).Select(static room => room.Questions)])}");
        return (won, seconds);
    }
}
