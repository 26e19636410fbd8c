using Fights.Players;

namespace Fights.Balance;

/// <summary>
/// Plays every run by auto-play, by a middling hand and by a good one, and tells whether realms and heroes are as even as they should be.
/// </summary>
internal sealed class WholeRuns : ITask
{
    /// <summary>Points by which the share of runs that are won in one realm, or with one hero, may differ from that of all runs.</summary>
    private const double Margin = 12;

    /// <summary>The share of health below which players fear for a hero, and reach for a potion.</summary>
    private const float NearlyLost = 0.25f;

    /// <summary>Seconds between two choices: time to look, but none to wait.</summary>
    private const float ShortestWait = 1.9f, LongestWait = 3;

    private const float Dry = 10, Plenty = 60;

    /// <summary>Each with the shares of all runs, in percent, that it may win.</summary>
    private static readonly Hand[] Hands =
        [new("auto-play", null, 55, 75), new("middling play", Skill.Middling, 70, 90), new("good play", Skill.Good, 85, 95)];

    /// <summary>How many runs should be won, in words.</summary>
    public static string Limits =>
        $"{string.Join(", ", Hands.Select(static hand => $"{hand.Name} {hand.Least} to {hand.Most} %"))}; each realm and hero {Margin} points off at most";

    public bool Run(int first, int count)
    {
        var all = ITask.PlayAll(first, count, static (game, seed) =>
            Array.ConvertAll(Hands, hand => new WholeRun(game).Play(seed, hand.Skill)));
        bool fits = true;
        foreach (var (i, hand) in Hands.Index())
            fits &= Report(hand, Array.ConvertAll(all, runs => runs[i]));
        foreach (var (i, hand) in Hands.Index().Where(static hand => hand.Item.Skill != null))
            ReportMana(hand.Name, Array.ConvertAll(all, runs => runs[i]));
        return fits & ReportWaits([.. all.SelectMany(static runs => runs[^1].Rooms).Select(static room => room.Waits)]);
    }

    /// <summary>How long the hand has nothing to do, fight by fight: one mean would hide those that only a spectator enjoys.</summary>
    private static bool ReportWaits(float[][] fights)
    {
        float[] waits = [.. fights.SelectMany(static fight => fight).Order()];
        float[] means = [.. fights.Select(static fight => fight.Average()).Order()];
        bool fits = At(means, 0.5) is >= ShortestWait and <= LongestWait;
        Console.WriteLine($"{(fits ? ' ' : '!')} something to choose every {At(means, 0.5):f1} s in the middle fight, "
            + $"{At(means, 0.1):f1} to {At(means, 0.9):f1} s in eight of ten; "
            + $"single waits: half below {At(waits, 0.5):f1} s, nine of ten below {At(waits, 0.9):f1} s");
        return fits;

        static float At(float[] sorted, double share) => sorted[(int)(share * (sorted.Length - 1))];
    }

    /// <summary>A dry bar turns players into spectators, and a full one makes no choice a hard one.</summary>
    private static void ReportMana(string play, RunOutcome[] runs)
    {
        float[] greys = [.. runs.SelectMany(static run => run.Rooms).Select(static room => room.LongestGrey).Order()];
        Console.WriteLine($"  {play}, room by room: mana from {Dry} to {Plenty} in {Share(static mana => mana is >= Dry and <= Plenty)} % of the time, "
            + $"more in {Share(static mana => mana > Plenty)} %; all cards grey for {greys[greys.Length / 2]:f1} s at most in the middle fight, "
            + $"below {greys[greys.Length * 9 / 10]:f1} s in nine of ten, room by room {ByRoom(runs, static room => room.LongestGrey, 1)} s; "
            + $"too dry for {ByRoom(runs, static room => room.Dry / MathF.Max(1, room.Asked), 100)} % of words");

        string Share(Func<float, bool> fits) => ByRoom(runs, room => room.Mana.Count(fits) / MathF.Max(1, room.Mana.Length), 100);
    }

    private static bool Report(Hand hand, RunOutcome[] runs)
    {
        double usual = Share(runs);
        bool fits = usual >= hand.Least && usual <= hand.Most;
        Console.WriteLine($"{(fits ? ' ' : '!')} {hand.Name}: {usual:f0} % of {runs.Length} runs won, {hand.Least} to {hand.Most} are meant{Defeats(Array.FindAll(runs, static run => !run.Won))}; "
            + $"room by room, somebody was in danger in {ByRoom(runs, static room => room.Lowest < Moments.Danger ? 1 : 0, 100)} % "
            + $"and nearly lost in {ByRoom(runs, static room => room.Lowest < NearlyLost ? 1 : 0, 100)} %, at least once in "
            + $"{Share(runs, static run => run.Rooms.Any(static room => room.Lowest < Moments.Danger)):f0} and {Share(runs, static run => run.Rooms.Any(static room => room.Lowest < NearlyLost)):f0} % of runs");
        ReportFalls(Array.FindAll(runs, static run => run.Won));
        ReportHarm(runs);
        ReportQuestions(runs);
        foreach (var realm in runs.GroupBy(static run => run.Realm).OrderBy(static realm => Array.IndexOf(WholeRun.Realms, realm.Key)))
            fits &= Row(realm.Key, [.. realm], usual);
        foreach (string hero in runs.SelectMany(static run => run.Heroes).Distinct().Order())
            fits &= Row(hero, Array.FindAll(runs, run => run.Heroes.Contains(hero)), usual);
        foreach (var band in runs.GroupBy(static run => Math.Min(run.Level / 10, 2) * 10).OrderBy(static band => band.Key))
            Row($"from level {band.Key}", [.. band], usual: null);
        Console.WriteLine($"    lost most to {string.Join(", ", MostLost(runs))}");
        return fits;
    }

    /// <summary>Whoever wins without ever having lost a hero was never in doubt.</summary>
    private static void ReportFalls(RunOutcome[] won)
    {
        if (won.Length == 0) return;
        Console.WriteLine($"    of those who won {Share(won, static run => run.Rooms.Any(static room => room.Lowest <= 0)):f0} % lost a hero on the way, "
            + $"room by room {ByRoom(won, static room => room.Lowest <= 0 ? 1 : 0, 100)} %, and nearly lost one in "
            + $"{won.Average(static run => run.Rooms.Count(static room => room.Lowest < NearlyLost)):f1} fights of a run");
    }

    /// <summary>
    /// Players can answer great blows only. Plain hits are to keep those busy who answer all of them, and to do no more than a third of the
    /// others' harm.
    /// </summary>
    private static void ReportHarm(RunOutcome[] runs)
    {
        double plain = 100 * Sum(static room => room.PlainWounds) / Sum(static room => room.Wounds);
        Console.WriteLine($"    plain hits did {plain:f0} % of the harm, room by room {ByRoom(runs, static room => room.PlainWounds, 100)} "
            + $"of {ByRoom(runs, static room => room.Wounds, 100)} % of a hero's health, "
            + $"within {Wounds.While} s {ByRoom(runs, static room => room.WorstPlain, 100)} % of somebody's at most");
        Console.WriteLine($"    a missed great blow took {string.Join(' ', Enumerable.Range(0, WholeRun.Fights).Select(i => TellBlows(runs, i)))} % of each whom it met");

        float Sum(Func<RoomOutcome, float> harm) => runs.SelectMany(static run => run.Rooms).Sum(harm);
    }

    private static string TellBlows(RunOutcome[] runs, int room) =>
        $"{100 * runs.Where(run => run.Rooms.Length > room).SelectMany(run => run.Rooms[room].Blows).DefaultIfEmpty(0).Average(),3:f0}";

    /// <summary>Whoever answers one after the other is never in danger: two at once take two cards, and the mana for both.</summary>
    private static void ReportQuestions(RunOutcome[] runs)
    {
        Questions[] all = [.. runs.SelectMany(static run => run.Rooms).Select(static room => room.Questions)];
        Questions[] could = Array.FindAll(all, static fight => fight.CouldPair);
        Console.WriteLine($"    asked for one thing {all.Average(static fight => fight.Alone):f1} times a fight, {Missed(static fight => fight.AloneMissed, static fight => fight.Alone)} % missed; "
            + $"for one of two at once {all.Average(static fight => fight.Paired):f1} times, {Missed(static fight => fight.PairedMissed, static fight => fight.Paired)} % missed; "
            + $"two at once in {100 * could.Average(static fight => fight.Paired > 0 ? 1 : 0):f0} % of {could.Length} fights whose foes can do it, "
            + $"and in a plain room of {100 * runs.Average(static run => run.Rooms.Take(WholeRun.PlainFights).Any(static room => room.Questions.Paired > 0) ? 1 : 0):f0} % of runs");
        Console.WriteLine($"    {Questions.TellUnfair(all)}");

        string Missed(Func<Questions, int> missed, Func<Questions, int> of) => $"{100.0 * all.Sum(missed) / Math.Max(1, all.Sum(of)):f0}";
    }

    /// <param name="usual">The share that all runs win. Without it nothing is expected.</param>
    private static bool Row(string name, RunOutcome[] runs, double? usual)
    {
        double share = Share(runs);
        bool fits = usual == null || Math.Abs(share - usual.Value) <= Margin;
        Console.WriteLine($"  {(fits ? ' ' : '!')} {name,-16} {share,3:f0} % of {runs.Length,-5} "
            + $"seconds {ByRoom(runs, static room => room.Seconds, 1)}   health % {ByRoom(runs, static room => room.Health, 100)}   bosses beaten {BossesBeaten(runs)} %");
        return fits;
    }

    /// <summary>The fights that end the largest shares of the runs that come to them, if there were several.</summary>
    private static IEnumerable<string> MostLost(RunOutcome[] runs) => runs
        .SelectMany(static run => run.Rooms.Select(room => (room.Foes, IsLost: !run.Won && room == run.Rooms[^1])))
        .GroupBy(static room => room.Foes["fights/".Length..])
        .Select(static fight => (Name: fight.Key, Lost: fight.Count(static room => room.IsLost), Of: fight.Count()))
        .Where(static fight => fight.Lost > 1).OrderByDescending(static fight => (double)fight.Lost / fight.Of).Take(12)
        .Select(static fight => $"{fight.Name} {fight.Lost} of {fight.Of}");

    /// <summary>A defeat has to come slowly enough to be answered.</summary>
    private static string Defeats(RunOutcome[] lost) => lost.Length == 0 ? ""
        : $", the middle defeat came {lost.Select(static run => run.Struggle).Order().ElementAt(lost.Length / 2):f0} s after the first hero fell";

    private static string BossesBeaten(RunOutcome[] runs) =>
        Array.FindAll(runs, static run => run.Rooms.Length == WholeRun.Fights) is [_, ..] met ? $"{Share(met),3:f0}" : "  -";

    private static double Share(RunOutcome[] runs) => Share(runs, static run => run.Won);

    private static double Share(RunOutcome[] runs, Func<RunOutcome, bool> fits) => 100 * runs.Average(run => fits(run) ? 1 : 0);

    /// <summary>The mean for each room, over the runs that came so far.</summary>
    private static string ByRoom(RunOutcome[] runs, Func<RoomOutcome, float> value, float factor) =>
        string.Join(' ', runs.SelectMany(static run => run.Rooms.Index()).GroupBy(static room => room.Index, static room => room.Item)
            .Select(rooms => $"{factor * rooms.Average(value),3:f0}"));

    private sealed record Hand(string Name, Skill? Skill, double Least, double Most);
}
