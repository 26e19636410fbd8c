using Talvik.Encounters;

namespace Fights.Balance;

/// <summary>
/// Where in a run it is dangerous, in early, middle and late levels and in each realm: each room should press more than the one before, the
/// mini-boss more than any of them, and the great boss most of all.
/// </summary>
internal static class Places
{
    /// <summary>The last levels of a realm that count as early, and as middle ones.</summary>
    private const int Early = 2, Middle = 5;

    /// <summary>The share of health below which players fear for a hero.</summary>
    private const float Feared = 0.33f;

    private static readonly string[] Stages = ["early levels", "middle levels", "late levels"];
    private static readonly string[] Names = ["first room", "rooms", "last room", "mini-boss", "boss"];

    public static void Print(string hand, JourneyRun[] runs)
    {
        Console.WriteLine($"{hand}, place by place: what the worst-off hero had left (median), what the squad lost and carried on, "
            + "fights in which somebody fell, in which somebody sank below a third, and that took a potion, all in %; what doors said");
        foreach (var stage in runs.GroupBy(static run => run.Level.Number <= Early ? 0 : run.Level.Number <= Middle ? 1 : 2)
            .OrderBy(static stage => stage.Key))
            Tell(Stages[stage.Key], [.. stage]);
        foreach (var realm in runs.GroupBy(static run => run.Level.Realm)) Tell(realm.Key, [.. realm]);
    }

    private static void Tell(string title, JourneyRun[] runs)
    {
        Console.WriteLine($"  {title}, {runs.Length} runs, {Share(runs, static run => run.IsWon)} % won");
        var rooms = runs.SelectMany(static run => run.Rooms.Select((room, place) => (Place: PlaceOf(room, place), Room: room)));
        foreach (var place in rooms.GroupBy(static room => room.Place, static room => room.Room).OrderBy(static place => place.Key))
            Console.WriteLine($"    {Names[place.Key],-10} {place.Count(),3} x {Tell([.. place])}");
    }

    private static int PlaceOf(JourneyRoom room, int place) => room.Type switch
    {
        EncounterType.Boss => 4,
        EncounterType.MiniBoss => 3,
        _ => place == 0 ? 0 : room.Next == EncounterType.Boss ? 2 : 1,
    };

    private static string Tell(JourneyRoom[] rooms) =>
        $"{100 * rooms.Select(static room => room.Lowest).Order().ElementAt(rooms.Length / 2),3:f0} "
        + $"{100 * rooms.Average(static room => room.Before - room.Left),3:f0}  {Share(rooms, static room => room.Lowest <= 0)} "
        + $"{Share(rooms, static room => room.Lowest < Feared)} {Share(rooms, static room => room.Potions > 0)}  "
        + string.Join(", ", rooms.CountBy(static room => room.Word).OrderByDescending(static word => word.Value)
            .Select(static word => $"{word.Key} {word.Value}"));

    private static string Share<T>(T[] all, Func<T, bool> fits) => $"{100.0 * all.Count(fits) / all.Length,3:f0}";
}
