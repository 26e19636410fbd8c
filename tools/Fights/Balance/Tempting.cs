/*
 * Replays journeys from their saves through Slope and prints how often a great blow left two good
 * answers. Run sorts the TwoAnswers of all rooms by realm and kind of room, then by single fight
 * for the earliest realms, then all at once, and Tell writes one line for each such group.
 */
using Fights.Players;

namespace Fights.Balance;

/// <summary>
/// How many great blows leave the squads that journeys bring a choice between two good cards, realm by realm: whoever only presses the one that
/// lights up is bored.
/// </summary>
internal sealed class Tempting : ITask
{
    public bool Run(int first, int count)
    {
        if (Slope.FindSaves() is not { } saves) return false;
        var runs = Slope.PlayAll(saves, first, count, Skill.Unhurried);
        // Levels of a realm are thrown together here; only the next list keeps to level 1.
        foreach (var realm in runs.GroupBy(static run => (run.Order, run.Level.Realm)).OrderBy(static realm => realm.Key.Order))
            foreach (var kind in realm.SelectMany(static run => run.Rooms).GroupBy(static room => room.Type).OrderBy(static kind => kind.Key))
                Tell($"{realm.Key.Realm}, {kind.Key}", [.. kind.Select(static room => room.Choices)]);
        foreach (var fight in runs.Where(static run => run is { Order: 0 or 1, Level.Number: 1 }).SelectMany(static run => run.Rooms)
            .GroupBy(static room => room.Foes).OrderBy(static fight => fight.Key))
            Tell($"  {fight.Key["fights/".Length..]}", [.. fight.Select(static room => room.Choices)]);
        Tell("All", [.. runs.SelectMany(static run => run.Rooms).Select(static room => room.Choices)]);
        return true;
    }

    /// <summary>
    /// Needs at least one fight, as Average throws on none. Shares are taken over all blows at
    /// once: 1 open of 2 and 1 of 8 make 20 %, not the mean of both fights.
    /// </summary>
    private static void Tell(string title, TwoAnswers[] fights)
    {
        int ofStorm = fights.Sum(static fight => fight.OfStorm);
        Console.WriteLine($"{title,-32} {fights.Length,3} fights: "
            + $"{Share(fights.Sum(static fight => fight.Open), fights.Sum(static fight => fight.All))} "
            + $"of {fights.Average(static fight => fight.All):f1} great blows, "
            + $"none in {Share(fights.Count(static fight => fight.Open == 0), fights.Length)} of fights"
            + (ofStorm > 0 ? $"; {Share(fights.Sum(static fight => fight.OpenOfStorm), ofStorm)} of those in storms" : ""));
    }

    /// <summary>
    /// The floor of 1 makes 0 of 0 read as 0 %.
    /// </summary>
    private static string Share(int part, int all) => $"{100.0 * part / Math.Max(1, all),3:f0} %";
}
