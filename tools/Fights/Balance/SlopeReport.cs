/*
 * Turns finished runs into text on the console and changes nothing in them. Print goes from the
 * closest view to the widest: levels room by room through TellLevel, then fights, great blows and
 * wear ranked by Dearest, and last the lost runs by rating. Tell gives levels and fights the same
 * columns.
 */
namespace Fights.Balance;

/// <summary>Prints how steep the way through the realms is, and which rooms, fights and blows stick out.</summary>
internal static class SlopeReport
{
    public static void Print(IReadOnlyList<JourneyRun> runs)
    {
        Console.WriteLine("Room by room: seconds, lost health in % of the squad's, what the weakest tank and the weakest other hero had left in % (medians), "
            + "fallen heroes");
        // RealmLevel has no order of its own, so levels are sorted by their number within the
        // realm's place.
        foreach (var level in runs.GroupBy(static run => (run.Order, run.Level)).OrderBy(static level => (level.Key.Order, level.Key.Level.Number)))
            TellLevel(level.Key.Level.ToString(), [.. level]);

        Console.WriteLine("\nFights, the dearest first");
        foreach (var fight in Dearest(runs.SelectMany(static run => run.Rooms).GroupBy(static room => room.Foes), static room => room.Cost))
            Console.WriteLine($"  {fight.Key["fights/".Length..],-48} {fight.Count(),3} x {Tell([.. fight])}");

        Console.WriteLine("\nGreat blows that landed, the dearest first");
        var blows = runs.SelectMany(static run => run.Rooms).SelectMany(static room => room.Blows).GroupBy(static blow => blow.Name);
        // Landed and begun blows meet by name alone; a name that is missing here reads as 0 begun.
        var begun = runs.SelectMany(static run => run.Rooms).SelectMany(static room => room.Begun).CountBy(static name => name).ToDictionary();
        // A blow costs what all its heroes lost together. If one takes 0.3 and 0.2 and the next
        // 0.1, the group ranks by 0.3.
        foreach (var blow in Dearest(blows, static blow => blow.Shares.Values.Sum()))
        {
            // Here each hero hit counts singly: the same two blows print 20 % of 1.5 heroes, 30 %
            // at worst. The default 0 keeps Average and Max from throwing when nobody is listed.
            float[] shares = [.. blow.SelectMany(static one => one.Shares.Values).DefaultIfEmpty(0)];
            Console.WriteLine($"  {blow.Key,-48} {blow.Count(),3} of {begun.GetValueOrDefault(blow.Key),3} x {Percent(shares.Average())} % "
                + $"of {blow.Average(static one => one.Shares.Count):f1} heroes, {Percent(shares.Max())} % at worst");
        }

        Console.WriteLine($"\nWho took most from somebody within {Wounds.While} s, without any sign: how often, on average, at worst");
        var wear = runs.SelectMany(static run => run.Rooms).Select(static room => room.WorstWear);
        foreach (var foe in Dearest(wear.GroupBy(static worst => worst.Foe), static worst => worst.Share))
            Console.WriteLine($"  {foe.Key,-48} {foe.Count(),3} x {Percent(foe.Average(static worst => worst.Share))} % "
                + $"{Percent(foe.Max(static worst => worst.Share))} %");

        Console.WriteLine();
        foreach (var word in runs.GroupBy(static run => run.Rating))
            Console.WriteLine($"{word.Key}: {Percent(word.Average(static run => run.IsWon ? 0f : 1))} % of {word.Count()} runs lost");
    }

    private static void TellLevel(string name, List<JourneyRun> runs)
    {
        Console.WriteLine($"{name}: {Percent(runs.Average(static run => run.IsWon ? 1f : 0))} % of {runs.Count} runs won, "
            + $"squad {runs.Average(static run => run.SquadPower):f0}, rooms {runs.Average(static run => run.Power):f0}, "
            + string.Join(", ", runs.CountBy(static run => run.Rating).Select(static word => $"{word.Key} {word.Value}")));
        // A run ends with its first lost fight, so later rows rest on fewer runs. With runs of 5,
        // 5 and 2 rooms, rows 1 and 2 take in three and rows 3 to 5 two; then the list is empty
        // and the loop stops.
        for (int i = 0; runs.FindAll(run => run.Rooms.Count > i).ConvertAll(run => run.Rooms[i]) is [_, ..] rooms; i++)
            Console.WriteLine($"  {i + 1} {rooms[0].Type,-9} {Tell(rooms)}");
    }

    /// <summary>
    /// Needs at least one room. A squad without a tank counts as 100 % in front.
    /// </summary>
    private static string Tell(List<JourneyRoom> rooms) =>
        $"{rooms.Average(static room => room.Seconds),4:f0} s {Percent(rooms.Average(static room => room.Cost))} % "
        + $"{Percent(Median(rooms, static room => room.LowestInFront))} % "
        + $"{Percent(Median(rooms, static room => room.LowestBehind))} % {rooms.Average(static room => room.Fallen),4:f1}";

    /// <summary>
    /// Takes the upper of two middle values: the third of four.
    /// </summary>
    private static float Median(List<JourneyRoom> rooms, Func<JourneyRoom, float> value) => rooms.Select(value).Order().ElementAt(rooms.Count / 2);

    /// <summary>
    /// Ranks by the mean, not the sum, so a rare but costly fight stands above a frequent cheap
    /// one.
    /// </summary>
    private static IOrderedEnumerable<IGrouping<string, T>> Dearest<T>(IEnumerable<IGrouping<string, T>> groups, Func<T, float> cost) =>
        groups.OrderByDescending(group => group.Average(cost));

    private static string Percent(float share) => $"{100 * share,3:f0}";
}
