/*
 * Runs the check that the first argument names, with an optional number as the second. Odds
 * returns 1 when a locker disagrees with its popup, while month and kills show a failure by
 * throwing. The victim command is the child process that Kills starts, and the usage text leaves
 * it out.
 */
using Exchanges;

const string usage = """
    Long runs through lockers, shop, lab and bench. Run it where the folder "content" is.
    Exchanges odds [pulls]    opens each locker so often (100000), and compares what it gives with its popup
    Exchanges month [seeds]   plays so many months (5) with restarts and a clock that jumps
    Exchanges kills [count]   kills a trading game so often (50), and looks for half an exchange in its save
    """;
// Turns away a second argument that is no whole number, so the later calls of int.Parse can rely
// on it.
if (args.Length > 1 && !int.TryParse(args[1], out _)) return Usage.Print(args, usage);

string content = Path.GetFullPath("content");
switch (args)
{
    case ["odds", ..]:
        var comparisons = LockerOdds.Compare(content, pulls: Number(100_000), seed: 1);
        comparisons.ForEach(Console.WriteLine);
        return comparisons.TrueForAll(comparison => comparison.Agrees) ? 0 : 1;
    case ["month", ..]:
        for (int seed = 1; seed <= Number(5); seed++)
        {
            Console.Write($"seed {seed}: "); // known also if it fails
            Console.WriteLine(Month.Play(content, days: 30, seed));
        }
        return 0;
    case ["kills", ..]:
        Console.WriteLine(Kills.Run(content, Number(50)));
        return 0;
    case [Kills.VictimCommand, var seed]:
        Kills.PlayUntilKilled(content, int.Parse(seed));
        return 0;
    default:
        return Usage.Print(args, usage);
}

int Number(int usual) => args.Length > 1 ? int.Parse(args[1]) : usual;
