using Fights.Players;
using Talvik.Encounters;

namespace Fights.Balance;

/// <summary>
/// How danger rises along a run, and whether an early fall can be mended: hands of different skill with the squads that journeys bring, place by
/// place. The great boss should be the closest fight.
/// </summary>
internal sealed class Curve : ITask
{
    /// <summary>The levels of a realm that are played first, up to its first great story.</summary>
    private const int EarlyLevels = 4;

    /// <summary>Fights in which a fall counts as early.</summary>
    private const int Opening = 2;

    /// <summary>The last one reads and looks round first, while the first great blows fall.</summary>
    private static readonly (string Name, Skill Hand, Skill Opening)[] Players = [
        ("unhurried", Skill.Unhurried, Skill.Unhurried), ("middling", Skill.Middling, Skill.Middling), ("good", Skill.Good, Skill.Good),
        ("thorough", Skill.Thorough, Skill.Thorough), ("looks on", Skill.Good, Skill.Good with { FirstLook = 15 })];

    public bool Run(int first, int count)
    {
        if (Slope.FindSaves() is not { } saves) return false;
        Console.WriteLine("Place by place: seconds, and how many of them at the end nobody was hurt any more (medians); the least that anybody had left in % (median), the squad's health after it in %, fights in % that cost a hero, what a missed great blow took from each whom it met in %");
        foreach (var (name, hand, opening) in Players)
        {
            var runs = Slope.PlayAll(saves, first, count, hand, opening);
            Places.Print(name, runs);
            foreach (var part in runs.GroupBy(static run => (run.Order, IsLate: run.Level.Number > EarlyLevels)).OrderBy(static part => part.Key))
                Tell($"{name,-8} {part.First().Level.Realm}, {(part.Key.IsLate ? "late" : "early")}", [.. part]);
            Tell($"{name,-8} all", runs);
            TellWords([.. runs.SelectMany(static run => run.Rooms)]);
        }
        return true;
    }

    private static void Tell(string title, JourneyRun[] runs)
    {
        var places = Enumerable.Range(0, runs.Max(static run => run.Rooms.Count))
            .Select(place => Say($"{place + 1}", [.. runs.Where(run => run.Rooms.Count > place).Select(run => run.Rooms[place])]));
        var kinds = new[] { EncounterType.Combat, EncounterType.Treasure, EncounterType.MiniBoss }
            .Select(kind => Say(kind.ToString(), [.. runs.SelectMany(static run => run.Rooms).Where(room => room.Type == kind)]));
        var unlucky = Array.FindAll(runs, static run => run.Rooms.Take(Opening).Any(static room => room.Lowest <= 0));
        Console.WriteLine($"{title,-32} won {Share(runs, static run => run.IsWon)} % of {runs.Length,3} | {string.Join(" | ", places)} | {string.Join(" | ", kinds)} | "
            + $"after an early fall won {(unlucky.Length > 0 ? Share(unlucky, static run => run.IsWon) : " - ")} % of {unlucky.Length}");
    }

    /// <summary>What players read before a fight should be what they meet.</summary>
    private static void TellWords(JourneyRoom[] rooms)
    {
        foreach (var word in rooms.GroupBy(static room => (room.Word, room.Type)).OrderBy(static word => word.Key.Word))
            Console.WriteLine($"  {Say($"{word.Key.Word}, {word.Key.Type}, {word.Count()}", [.. word])}");
        Console.WriteLine($"  {100 * rooms.Sum(static room => room.Unannounced) / rooms.Sum(static room => room.Cost):f0} % of all lost health came without a sign; "
            + $"tanks sank to {100 * Middle(rooms, static room => room.LowestInFront):f0} % in the middle fight, others to {100 * Middle(rooms, static room => room.LowestBehind):f0} %");
    }

    private static string Say(string place, JourneyRoom[] rooms) => rooms.Length == 0 ? $"{place}: -" : $"{place}: {Middle(rooms, static room => room.Seconds),2:f0} s {Middle(rooms, static room => room.Calm),2:f0} s, {100 * Middle(rooms, static room => room.Lowest),2:f0} "
        + $"{100 * rooms.Average(static room => room.Left),2:f0} {Share(rooms, static room => room.Lowest <= 0)}, "
        + $"{100 * rooms.SelectMany(static room => room.Blows).SelectMany(static blow => blow.Shares.Values).DefaultIfEmpty(0).Average():f0}";

    private static float Middle(JourneyRoom[] rooms, Func<JourneyRoom, float> value) => rooms.Select(value).Order().ElementAt(rooms.Length / 2);

    private static string Share<T>(T[] all, Func<T, bool> fits) => $"{100.0 * all.Count(fits) / all.Length,2:f0}";
}
