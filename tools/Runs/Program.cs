/*
 * Starts one of three modes with a number of runs and a first seed. In mode "any" it plays the
 * runs side by side, run i with the first seed plus i, prints failures as they occur and counts
 * how the runs ended. The exit code is 1 when such a run went wrong or when the ratings are out of
 * order.
 */
using Runs;
using Talvik.Host;

const string usage = """
    Plays whole runs by the screens, on all cores. Run it where the folder "content" is.
    Runs any [count] [first seed]       random squads, doors, speeds, pauses, revives, quitting and closing the game: does each end as it should?
    Runs ratings [count] [first seed]   runs by auto-play: how many do the squads of each rating win?
    Runs waits [count] [first seed]     runs by auto-play: with what do the seconds between two fights pass, and who is still on the way?
    """;
if (args.Length > 3 || !args.Skip(1).All(static word => uint.TryParse(word, out _))) return Usage.Print(args, usage);

string content = Path.GetFullPath("content");
switch (args)
{
    case ["any", ..]:
        int count = Number(1, 1000), first = Number(2, 0), done = 0;
        string[] ends = WindowlessGame.SideBySide(count, Environment.ProcessorCount, i =>
        {
            string end = AnyRun.Play(content, first + i);
            if (end.StartsWith(AnyRun.Wrong, StringComparison.Ordinal)) Console.WriteLine(end);
            // Runs finish on several threads, so the count goes up atomically and no two of them
            // see the same value.
            if (Interlocked.Increment(ref done) is var now && now % 50 == 0) Console.WriteLine($"{now} of {count}");
            // Cuts a failure down to the bare word, so that all failures count as one kind and
            // Contains finds them below.
            return end.Split(':')[0];
        });
        Console.WriteLine(string.Join(", ", ends.CountBy(static end => end)));
        return ends.Contains(AnyRun.Wrong) ? 1 : 0;
    case ["ratings", ..]:
        return Ratings.Print(content, runs: Number(1, 400), firstSeed: Number(2, 0)) ? 0 : 1;
    case ["waits", ..]:
        Waits.Print(content, runs: Number(1, 100), firstSeed: Number(2, 0));
        return 0;
    default:
        return Usage.Print(args, usage);
}

int Number(int index, int usual) => args.Length > index ? int.Parse(args[index]) : usual;
