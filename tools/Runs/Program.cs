using Runs;

// From the repository's root.
string content = Path.GetFullPath("content");
switch (args)
{
    case ["any", ..]:
        int count = Number(1, 1000), first = Number(2, 0);
        var outcomes = new List<string>();
        for (int seed = first; seed < first + count; seed++)
        {
            string outcome = AnyRun.Play(content, seed);
            if (outcome.StartsWith(AnyRun.Wrong, StringComparison.Ordinal)) Console.WriteLine(outcome);
            outcomes.Add(outcome.Split(' ')[0]);
            if (outcomes.Count % 50 == 0 || outcomes.Count == count) Console.WriteLine(string.Join(", ", outcomes.CountBy(static end => end)));
        }
        return outcomes.Contains(AnyRun.Wrong) ? 1 : 0;
    case ["pay", ..]:
        Pay.Print(content, runs: Number(1, 2000));
        return 0;
    default:
        return Usage.Print(args, """
            any [COUNT] [FIRST SEED]   plays runs with random squads, doors, speeds, pauses, revives, quitting and closing the game
            pay [RUNS]                 the mean coins, experience and tokens of each realm's main way at levels 3 and 5
            """);
}

int Number(int index, int usual) => args.Length > index ? int.Parse(args[index]) : usual;
