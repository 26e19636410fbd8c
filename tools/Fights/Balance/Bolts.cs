/*
 * Measures how supercharges fill and are used, first in whole runs played by a middling hand,
 * then, where saves are found, in journeys played by a good one. Play attaches BoltWatch objects
 * to each fight of a run; they gather figures while it is played and are read afterwards. Tell
 * sums up a set of watches, once for each hero and once for everybody together.
 */
using Fights.Players;

namespace Fights.Balance;

/// <summary>
/// How often each hero's supercharge becomes full in whole runs, and how often it is used: whoever always has one never saves it. What fills it
/// tells whether a press between two great blows is worth it.
/// </summary>
internal sealed class Bolts : ITask
{
    /// <summary>Seconds after its use in which nobody is to have a new one.</summary>
    private const float TooSoon = 10;

    public bool Run(int first, int count)
    {
        BoltWatch[] all = [.. ITask.PlayAll(first, count, Play).SelectMany(static run => run)];
        Console.WriteLine("a middling hand, room by room: how often it is full as 10 fights begin, becomes full in them, and is used");
        foreach (var hero in all.GroupBy(static watch => watch.Hero).OrderBy(static hero => hero.Key)) Tell(hero.Key, [.. hero]);
        Tell("all", all);
        // The journeys need saves; without them the first half of the report stands alone and the
        // run still passes.
        if (Slope.FindSaves() is not { } saves) return true;
        Console.WriteLine("a good hand with the squads that journeys bring late");
        var journeys = Slope.PlayAll([.. saves.Skip(saves.Length / 2)], first, count, Skill.Good).SelectMany(static run => run.Rooms)
            .SelectMany(static room => room.Bolts).ToArray();
        foreach (var hero in journeys.GroupBy(static watch => watch.Hero).OrderBy(static hero => hero.Key)) Tell(hero.Key, [.. hero]);
        Tell("all", journeys);
        return true;
    }

    private static List<BoltWatch> Play(FightGame game, int seed)
    {
        List<BoltWatch> run = [], now = [];
        // Counts from 0 in each run, so that fights at the same place in different runs fall
        // together in ByRoom.
        int room = 0;
        new WholeRun(game).Play(seed, Skill.Middling, onFight: fight =>
        {
            // The watches of the fight before stop listening here, so they count nothing of the
            // next one; what they have gathered stays readable through run.
            now.ForEach(static watch => watch.Dispose());
            now = BoltWatch.All(fight, room);
            run.AddRange(now);
            room++;
        });
        return run;
    }

    private static void Tell(string hero, BoltWatch[] fights)
    {
        float[] again = [.. fights.SelectMany(static fight => fight.Again).Order()];
        float[] presses = [.. fights.SelectMany(static fight => fight.Presses).Order()];
        float sum = fights.Sum(static fight => fight.Filled.Values.Sum());
        // Damage holds plain attacks, the usual card and the supercharge in that order, so 20, 30
        // and 50 give 50 %.
        Console.WriteLine($"  {hero,-8} {ByRoom(static fight => fight.WasReady ? 1 : 0)}   {ByRoom(static fight => fight.Full)}   used {ByRoom(static fight => fight.Used)}   "
            + $"again after {(again.Length == 0 ? "-" : $"{again[0]:f0} s at least, {again.Count(static wait => wait < TooSoon)} of {again.Length} within {TooSoon} s")}; "
            + $"a press fills {(presses.Length == 0 ? "-" : $"{100 * presses[presses.Length / 2]:f0} %, {100 * presses[^1]:f0} % at most")}; it does {100 * fights.Sum(static fight => fight.Damage[2]) / fights.Sum(static fight => fight.Damage[0] + fight.Damage[1] + fight.Damage[2]):f0} % of the damage; of all that fills it "
            + string.Join(", ", fights.SelectMany(static fight => fight.Filled).GroupBy(static part => part.Key, static part => part.Value)
                .OrderByDescending(Enumerable.Sum).Select(part => $"{part.Key} {100 * part.Sum() / sum:f0} %")));

        // A use against a crowd adds its record before anything is struck. Records still empty are
        // uses that hurt nobody, and would pull the averages down.
        var sweeps = fights.SelectMany(static fight => fight.Sweeps).Where(static sweep => sweep.Count > 0).ToArray();
        if (sweeps.Length > 0)
            Console.WriteLine($"           against three foes and more, {sweeps.Length} times: struck {sweeps.Average(static sweep => sweep.Count):f1}, "
                + $"felled {sweeps.Average(static sweep => sweep.Values.Count(static foe => foe.Fell)):f1}, took "
                + $"{100 * sweeps.SelectMany(static sweep => sweep.Values).Where(static foe => !foe.Fell).Select(static foe => foe.Lost).DefaultIfEmpty(0).Average():f0} % from each of the others");

        // The mean of a room's watches times ten: used 1, 0, 1 and 0 times prints 5. In the line
        // for all heroes that is per hero, not per fight.
        string ByRoom(Func<BoltWatch, int> count) => string.Join(' ', fights.GroupBy(static fight => fight.Room).OrderBy(static room => room.Key)
            .Select(room => $"{10 * room.Average(count),3:f0}"));
    }
}
