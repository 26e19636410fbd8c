using System.Text.Json;

namespace Fights.Balance;

/// <summary>Plays every run once by auto-play and once well, and tells whether realms and heroes are as even as they should be.</summary>
internal sealed class WholeRuns : ITask
{
    /// <summary>Points by which the share of runs that a hero wins may differ from that of all runs.</summary>
    private const double HeroMargin = 12;

    public void Play(FightGame game, int[] seeds)
    {
        foreach (int seed in seeds)
            foreach (bool isAuto in (bool[])[true, false])
                Console.WriteLine(JsonSerializer.Serialize(new WholeRun(game).Play(seed, isAuto)));
    }

    public bool Report(IReadOnlyList<string> lines)
    {
        var all = lines.Select(static line => JsonSerializer.Deserialize<RunOutcome>(line)!).ToLookup(static run => run.IsAuto);
        return Report("auto-play", [.. all[true]], 55, 75) & Report("good play", [.. all[false]], 85, 95);
    }

    private static bool Report(string play, RunOutcome[] runs, double least, double most)
    {
        double middle = Share(runs);
        Console.WriteLine($"{play}: {middle:f0} % of {runs.Length} runs won");
        bool fits = true;
        foreach (var realm in runs.GroupBy(static run => run.Realm).OrderBy(static realm => Array.IndexOf(WholeRun.Realms, realm.Key)))
            fits &= Row(realm.Key, [.. realm], least, most);
        foreach (string hero in runs.SelectMany(static run => run.Heroes).Distinct().Order())
            fits &= Row(hero, Array.FindAll(runs, run => run.Heroes.Contains(hero)), middle - HeroMargin, middle + HeroMargin);
        return fits;
    }

    private static bool Row(string name, RunOutcome[] runs, double least, double most)
    {
        double share = Share(runs);
        bool fits = share >= least && share <= most;
        Console.WriteLine($"  {(fits ? ' ' : '!')} {name,-16} {share,3:f0} % of {runs.Length,-5} seconds: {Seconds(runs, 0)} first fight, {Seconds(runs, 3)} mini-boss, {Seconds(runs, 4)} boss");
        return fits;
    }

    private static double Share(RunOutcome[] runs) => 100 * runs.Average(static run => run.Won ? 1 : 0);

    private static string Seconds(RunOutcome[] runs, int room) =>
        $"{runs.Where(run => run.Seconds.Length > room).Select(run => run.Seconds[room]).DefaultIfEmpty().Average():f0}";
}
