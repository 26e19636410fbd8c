using Fights.Players;
using Talvik.Encounters;

namespace Fights.Balance;

/// <summary>
/// What players do between two great blows, with the squads that journeys bring: for how long no card can be pressed, for how long none is
/// worth more than a moment later, and for how long the last of several foes is beaten down.
/// </summary>
internal sealed class Calm : ITask
{
    private const int Shown = 15;

    private const float Long = 3;

    public bool Run(int first, int count)
    {
        if (Slope.FindSaves() is not { } saves) return false;
        foreach (var hand in new[] { Skill.Unhurried, Skill.Middling, Skill.Good })
        {
            JourneyRoom[] rooms = [.. Slope.PlayAll(saves, first, count, hand).SelectMany(static run => run.Rooms)];
            foreach (var squad in rooms.GroupBy(static room => room.Heroes).OrderBy(static squad => squad.Key))
                Tell($"{hand.Name}, {squad.Key} heroes", [.. squad]);
            var fights = rooms.Where(IsOrdinary).GroupBy(static room => room.Foes).Where(static fight => fight.Count() > 2);
            foreach (var fight in fights.OrderByDescending(static fight => fight.Average(static room => room.Alone)).Take(Shown))
                Tell($"  {fight.Key["fights/".Length..]}", [.. fight]);
        }
        return true;
    }

    private static bool IsOrdinary(JourneyRoom room) => room.Type is EncounterType.Combat or EncounterType.Treasure;

    private static void Tell(string title, JourneyRoom[] rooms)
    {
        float seconds = rooms.Sum(static room => room.Seconds);
        JourneyRoom[] ended = [.. rooms.Where(static room => room.Alone > 0 && IsOrdinary(room))];
        float[] alone = [.. ended.Select(static room => room.Alone).Order()];
        Console.WriteLine($"{title,-44} {rooms.Length,3} fights of {seconds / rooms.Length:f0} s: "
            + $"no card {Say(static room => room.Greys)}; "
            + $"no reason {Say(static room => room.Lulls)}; " + (alone.Length == 0 ? "" : $"last foe alone {alone[alone.Length / 2]:f0} s, "
                + $"one in ten {alone[alone.Length * 9 / 10]:f0} s, with {100 * ended.Average(static room => room.LeftAlone):f0} % left"));

        string Say(Func<JourneyRoom, float[]> stretches)
        {
            float[] all = [.. rooms.SelectMany(stretches).Order()];
            return $"{100 * all.Sum() / seconds,2:f0} % of the time, "
                + $"{100 * all.Where(static stretch => stretch > Long).Sum() / seconds,2:f0} % in stretches over {Long} s, "
                + $"{60 * all.Count(static stretch => stretch > Long) / seconds:f1} a minute";
        }
    }
}
