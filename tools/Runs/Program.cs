using Runs;
using Talvik.Host;

// From the repository's root.
string content = Path.GetFullPath("content");
switch (args)
{
    case ["any", ..]:
        int count = Number(1, 1000), first = Number(2, 0), done = 0;
        string[] ends = WindowlessGame.SideBySide(count, Environment.ProcessorCount, i =>
        {
            string end = AnyRun.Play(content, first + i);
            if (end.StartsWith(AnyRun.Wrong, StringComparison.Ordinal)) Console.WriteLine(end);
            if (Interlocked.Increment(ref done) is var now && now % 50 == 0) Console.WriteLine($"{now} of {count}");
            return end.Split(':')[0];
        });
        Console.WriteLine(string.Join(", ", ends.CountBy(static end => end)));
        return ends.Contains(AnyRun.Wrong) ? 1 : 0;
    case ["ratings", ..]:
        return Ratings.Print(content, runs: Number(1, 400), firstSeed: Number(2, 0)) ? 0 : 1;
    default:
        return Usage.Print(args, """
            any [COUNT] [FIRST SEED]       plays runs with random squads, doors, speeds, pauses, revives, quitting and closing the game
            ratings [COUNT] [FIRST SEED]   plays runs by auto-play, and tells how many are won by the squads of each rating
            """);
}

int Number(int index, int usual) => args.Length > index ? int.Parse(args[index]) : usual;
