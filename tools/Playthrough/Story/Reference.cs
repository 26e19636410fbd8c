/*
 * Sets the medians of played journeys beside planned standings and says whether they still agree.
 * Compare picks the table for the way of playing, checks the columns for the planned runs that a
 * journey reached, and then has the private methods print endings, levels and arrivals. Two tests
 * make its verdict: the margins in Columns and the longest streak in StaysFresh. Everything else
 * is printed to be read and decides nothing.
 */
namespace Playthrough;

/// <summary>
/// The journey that the economy is tuned to: medians of journeys played after it was last changed on purpose. Whoever changes it again renews
/// them.
/// </summary>
internal static class Reference
{
    public const int LastRun = 54;

    /// <summary>After which the story ends.</summary>
    private const int EndingRun = 42;

    /// <summary>
    /// With fewer journeys Compare still prints everything but returns true, whatever the margins
    /// and StaysFresh say.
    /// </summary>
    private const int FewestJudged = 5;

    /// <summary>Runs in a row after which a player must have met something new.</summary>
    private const int LongestStale = 3;

    /// <summary>One chest more or less is luck, not a fault of the economy.</summary>
    private const int GemsOfAChest = 4;

    /// <summary>
    /// The arguments follow Standing: run, minutes, player level, squad power, heroes, quests,
    /// coins, gems. The amounts are totals, so 845 coins after run 1 and 5002 after run 5 mean 4157
    /// won in runs 2 to 5.
    /// </summary>
    private static readonly Standing[] AutoPlay =
    [
        new(1, 6, 2, 570, 4, 1, 845, 12), new(5, 22, 5, 988, 6, 5, 5002, 95), new(10, 48, 10, 1273, 8, 10, 11343, 209),
        new(20, 88, 15, 2363, 11, 19, 29445, 430), new(30, 122, 18, 3073, 12, 23, 42899, 598),
        new(45, 170, 23, 4203, 12, 28, 69742, 804),
    ];

    private static readonly Standing[] GoodPlay =
    [
        new(1, 7, 2, 570, 4, 1, 880, 12), new(5, 27, 5, 1043, 7, 5, 5530, 105), new(10, 57, 10, 1330, 8, 10, 12147, 215),
        new(20, 101, 15, 2815, 11, 20, 32298, 470), new(30, 139, 18, 3525, 12, 23, 47359, 640),
        new(45, 197, 23, 4573, 12, 30, 78945, 864),
    ];

    /// <summary>Each with how far a journey may be from a planned value. Minutes depend on the fights, so they have no margin.</summary>
    private static readonly (string Title, Func<Standing, double> Of, Func<double, double> Margin)[] Columns =
    [
        ("minutes", static row => row.Minutes, static _ => double.PositiveInfinity),
        ("player level", static row => row.PlayerLevel, static _ => 1),
        ("squad power", static row => row.SquadPower, Tenth),
        ("heroes", static row => row.Heroes, static _ => 1),
        ("quests", static row => row.Quests, Tenth),
        ("coins won", static row => row.CoinsWon, Tenth),
        ("gems won", static row => row.GemsWon, static planned => Math.Max(Tenth(planned), GemsOfAChest)),
    ];

    /// <summary>Prints the medians of journeys beside the planned ones.</summary>
    /// <returns>Whether all lie within their margins.</returns>
    public static bool Compare(IReadOnlyList<Outcome> journeys, bool playsWell)
    {
        Console.WriteLine(
            $"\n{(playsWell ? "Good play" : "Auto-play")}, medians of {journeys.Count}: played (planned); ! is beyond its margin");
        Console.WriteLine($"run{string.Concat(Columns.Select(static column => $"{column.Title,15}  "))}");
        bool holds = true;
        foreach (var planned in playsWell ? GoodPlay : AutoPlay)
        {
            // A journey that ended before this run has no row for it and drops out of the median.
            // A run that nobody reached is skipped, since Median needs a value.
            var played = journeys.SelectMany(static journey => journey.Standings).Where(row => row.Run == planned.Run).ToList();
            if (played.Count == 0) continue;
            Console.Write($"{planned.Run,3}");
            foreach (var (_, of, margin) in Columns)
            {
                double median = Median(played.Select(of));
                // The limits themselves pass, and the median is tested before it is rounded for
                // print. For 12 planned gems the margin is the larger of 2 and 4, so 8 to 16 hold;
                // for 95 it is 10, so 85 to 105 hold.
                bool within = Math.Abs(median - of(planned)) <= margin(of(planned));
                Console.Write($"{$"{median:0} ({of(planned)})",15} {(within ? ' ' : '!')}");
                holds &= within;
            }
            // Totals up to this run, pooled over the journeys: 7 runs with a defeat in five
            // journeys of 10 runs are 14 %.
            Console.WriteLine($"  {played.Sum(static row => row.RunsWithDefeat) / (double)played.Sum(static row => row.Run):P0} with a defeat");
        }
        // OfType drops journeys without an ending, and the pattern asks for at least one that has
        // it, as Min, Max and Median fail on an empty list.
        if (journeys.Select(static journey => journey.Ending).OfType<Standing>().ToList() is [_, ..] endings) PrintEndings(endings);
        PrintLevels(journeys);
        PrintArrivals(journeys);
        // This operator does not short-circuit, so the freshness is printed even after a margin
        // failed. The last standing of a journey holds its totals.
        holds &= StaysFresh([.. journeys.Select(static journey => journey.Standings[^1])]);
        if (journeys.Count >= FewestJudged) return holds;
        Console.WriteLine($"Fewer than {FewestJudged} journeys are not held to the margins, which are those of medians.");
        return true;
    }

    private static void PrintEndings(List<Standing> endings)
    {
        double runs = endings.Sum(static row => row.Run);
        Console.WriteLine($"The ending after {Median(endings.Select(static row => (double)row.Run)):0} runs ({EndingRun}), "
            + $"from {endings.Min(static row => row.Run)} to {endings.Max(static row => row.Run)}, "
            + $"and {Median(endings.Select(static row => row.Minutes)) / 60:0.0} hours.");
        Console.WriteLine($"{endings.Sum(static row => row.RunsWithDefeat) / runs:P0} of the runs had a defeat, "
            + $"{endings.Sum(static row => row.RunsLost) / runs:P0} were lost (planned for both ways of playing together: 14 and 5).");
    }

    /// <summary>How each level of a realm feels: a mean over all of them hides the walls and the walks.</summary>
    private static void PrintLevels(IReadOnlyList<Outcome> journeys)
    {
        Console.WriteLine("Level                runs, with a defeat   squad, room/squad   "
            + "seconds and health of the worst off: rooms, boss (medians)");
        foreach (var level in journeys.SelectMany(static journey => journey.Levels)
            .GroupBy(static run => run.Name).OrderBy(static level => level.Key))
        {
            // A lookup gives an empty sequence for a missing key, so for a level without a boss
            // Say gets nothing and returns an empty text.
            var fights = level.SelectMany(static run => run.Fights).ToLookup(static fight => fight.IsBoss);
            Console.WriteLine($"{level.Key,-20} {level.Count(),4} {level.Count(static run => run.HadDefeat),14}   "
                + $"{Median(level.SelectMany(static run => run.Fights).Select(static fight => (double)fight.SquadPower)),5:0} "
                + $"{Median(fights[true].Concat(fights[false]).Select(static fight => fight.Power / (double)fight.SquadPower)),11:0.00}   "
                + $"{Say(fights[false])}   {Say(fights[true])}");
        }

        static string Say(IEnumerable<FoughtRoom> fights) => fights.Any()
            ? $"{Median(fights.Select(static fight => fight.Seconds)),3:0} s {Median(fights.Select(static fight => (double)fight.Lowest)),4:P0}" : "";
    }

    /// <summary>One journey is enough to see where an evening passes without anybody or anything new to play with.</summary>
    private static void PrintArrivals(IReadOnlyList<Outcome> journeys)
    {
        Console.WriteLine("After which run somebody or something came home, from the earliest to the latest journey:");
        // Pairs each great arrival with its run, then gathers the runs by arrival. What came after
        // runs 3, 4 and 8 in three journeys is printed as 3-8 and sorted by its mean, 5.
        var comings = journeys.SelectMany(static journey => journey.Standings).SelectMany(static row => row.Arrivals.Select(what => (what, row.Run)))
            .Where(static coming => Arrivals.IsGreat(coming.what)).GroupBy(static coming => coming.what, static coming => coming.Run);
        Console.WriteLine(string.Join(", ", comings.OrderBy(static runs => runs.Average())
            .Select(static runs => $"{runs.Key} {runs.Min()}-{runs.Max()}")));
        var journey = journeys[0];
        Console.WriteLine($"What is new to play with after each run of the first journey: {Arrivals.Legend}");
        foreach (var row in journey.Standings)
        {
            // Run 0 is the opening and has no entry in Levels, so run 1 is at index 0. Levels must
            // hold the runs in the order they were played.
            string level = row.Run == 0 ? "" : journey.Levels[row.Run - 1].Name;
            Console.WriteLine($"{row.Run,3} {row.Minutes,4:0} min  {level,-17} {string.Join(", ", row.Arrivals)}");
        }
    }

    /// <summary>
    /// Takes the last standing of each journey. The shares are pooled and only printed; the worst
    /// streak of any single journey decides, so 3 stale runs in a row pass and 4 fail.
    /// </summary>
    private static bool StaysFresh(List<Standing> lasts)
    {
        int longest = lasts.Max(static row => row.LongestStale);
        double stale = lasts.Sum(static row => row.StaleRuns) / (double)lasts.Sum(static row => row.Run);
        double idle = lasts.Sum(static row => row.RunsWithoutGrowth) / (double)lasts.Sum(static row => row.Run);
        double whole = lasts.Sum(static row => row.RunsWithTrophy) / (double)lasts.Sum(static row => row.Run - row.RunsLost);
        Console.WriteLine($"{whole:P0} of the won runs brought somebody or something home, or the last tokens for a rank.");
        Console.WriteLine($"After {idle:P0} of the runs nobody of the squad could gain a level at once.");
        Console.WriteLine($"{stale:P0} of the runs held nothing new, at most {longest} in a row ({LongestStale}).");
        return longest <= LongestStale;
    }

    /// <summary>Rounded up, since nobody can finish a fifth of a quest.</summary>
    private static double Tenth(double planned) => Math.Ceiling(planned / 10);

    /// <summary>
    /// Takes the mean of the two middle values, which are one and the same for an odd count: index
    /// 2 twice for 5 values, indexes 1 and 2 for 4. An empty sequence throws, so callers must bring
    /// at least one value.
    /// </summary>
    private static double Median(IEnumerable<double> values)
    {
        double[] sorted = [.. values.Order()];
        return (sorted[(sorted.Length - 1) / 2] + sorted[sorted.Length / 2]) / 2;
    }
}
