namespace Playthrough;

/// <summary>The journey that the economy was designed for: medians of modelled players in one sitting.</summary>
internal static class Reference
{
    public const int LastRun = 60;

    private const int FewestJudged = 5;

    /// <summary>Runs in a row after which a player must have met something new.</summary>
    private const int LongestStale = 3;

    /// <summary>
    /// What the first daily gift and the first two challenges bring. The model had it by the end of the first run; in the game they wait for
    /// their lessons.
    /// </summary>
    private const int LaterCoins = 150 + 200, LaterGems = 5;

    /// <summary>One chest more or less is luck, not a fault of the economy.</summary>
    private const int GemsOfAChest = 4;

    private static readonly Standing[] AutoPlay =
    [
        new(1, 12, 2, 440, 3, 1, 1163 - LaterCoins, 17 - LaterGems), new(5, 41, 4, 920, 5, 2, 3547, 81), new(10, 78, 6, 1130, 6, 5, 6981, 140),
        new(20, 156, 9, 1480, 8, 10, 16054, 293), new(30, 249, 12, 1710, 9, 13, 25786, 436),
        new(45, 365, 15, 2030, 10, 19, 43797, 654), new(LastRun, 484, 17, 2325, 12, 25, 68091, 873),
    ];

    private static readonly Standing[] GoodPlay =
    [
        new(1, 12, 2, 440, 3, 1, 1161 - LaterCoins, 17 - LaterGems), new(5, 46, 4, 950, 5, 2, 3972, 92), new(10, 89, 6, 1185, 6, 5, 7840, 166),
        new(20, 198, 10, 1535, 8, 10, 18350, 322), new(30, 291, 12, 1805, 9, 15, 29829, 504),
        new(45, 435, 15, 2160, 11, 21, 52958, 748), new(LastRun, 576, 17, 2510, 12, 28, 79998, 987),
    ];

    /// <summary>Each with how far a journey may be from a planned value. Minutes were only guessed, so they have no margin.</summary>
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
            var played = journeys.SelectMany(static journey => journey.Standings).Where(row => row.Run == planned.Run).ToList();
            if (played.Count == 0) continue;
            Console.Write($"{planned.Run,3}");
            foreach (var (_, of, margin) in Columns)
            {
                double median = Median(played.Select(of));
                bool within = Math.Abs(median - of(planned)) <= margin(of(planned));
                Console.Write($"{$"{median:0} ({of(planned)})",15} {(within ? ' ' : '!')}");
                holds &= within;
            }
            Console.WriteLine($"  {played.Sum(static row => row.RunsWithDefeat) / (double)played.Sum(static row => row.Run):P0} with a defeat");
        }
        if (journeys.Select(static journey => journey.Ending).OfType<Standing>().ToList() is [_, ..] endings) PrintEndings(endings);
        PrintLevels(journeys);
        holds &= StaysFresh([.. journeys.Select(static journey => journey.Standings[^1])]);
        if (journeys.Count >= FewestJudged) return holds;
        Console.WriteLine($"Fewer than {FewestJudged} journeys are not held to the margins, which are those of medians.");
        return true;
    }

    private static void PrintEndings(List<Standing> endings)
    {
        double runs = endings.Sum(static row => row.Run);
        Console.WriteLine($"The ending after {Median(endings.Select(static row => (double)row.Run)):0} runs (57), "
            + $"from {endings.Min(static row => row.Run)} to {endings.Max(static row => row.Run)}, "
            + $"and {Median(endings.Select(static row => row.Minutes)) / 60:0.0} hours.");
        Console.WriteLine($"{endings.Sum(static row => row.RunsWithDefeat) / runs:P0} of the runs had a defeat, "
            + $"{endings.Sum(static row => row.RunsLost) / runs:P0} were lost (planned for both ways of playing together: 16 and 1).");
    }

    /// <summary>How each level of a realm feels: a mean over all of them hides the walls and the walks.</summary>
    private static void PrintLevels(IReadOnlyList<Outcome> journeys)
    {
        Console.WriteLine("Level                runs, with a defeat   squad, room/squad   seconds and health of the worst off: rooms, boss (medians)");
        foreach (var level in journeys.SelectMany(static journey => journey.Levels).GroupBy(static run => run.Name).OrderBy(static level => level.Key))
        {
            var fights = level.SelectMany(static run => run.Fights).ToLookup(static fight => fight.IsBoss);
            Console.WriteLine($"{level.Key,-20} {level.Count(),4} {level.Count(static run => run.HadDefeat),14}   "
                + $"{Median(level.SelectMany(static run => run.Fights).Select(static fight => (double)fight.SquadPower)),5:0} "
                + $"{Median(fights[true].Concat(fights[false]).Select(static fight => fight.Power / (double)fight.SquadPower)),11:0.00}   "
                + $"{Say(fights[false])}   {Say(fights[true])}");
        }

        static string Say(IEnumerable<FoughtRoom> fights) => fights.Any()
            ? $"{Median(fights.Select(static fight => fight.Seconds)),3:0} s {Median(fights.Select(static fight => (double)fight.Lowest)),4:P0}" : "";
    }

    private static bool StaysFresh(List<Standing> lasts)
    {
        int longest = lasts.Max(static row => row.LongestStale);
        double stale = lasts.Sum(static row => row.StaleRuns) / (double)lasts.Sum(static row => row.Run);
        Console.WriteLine($"{stale:P0} of the runs held nothing new, at most {longest} in a row ({LongestStale}).");
        return longest <= LongestStale;
    }

    /// <summary>Rounded up, since nobody can finish a fifth of a quest.</summary>
    private static double Tenth(double planned) => Math.Ceiling(planned / 10);

    private static double Median(IEnumerable<double> values)
    {
        double[] sorted = [.. values.Order()];
        return (sorted[(sorted.Length - 1) / 2] + sorted[sorted.Length / 2]) / 2;
    }
}
