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
            if (outcomes.Count % 50 == 0 || outcomes.Count == count)
                Console.WriteLine(string.Join(", ", outcomes.CountBy(static end => end)));
        }
        return outcomes.Contains(AnyRun.Wrong) ? 1 : 0;
    case ["ratings", ..]:
        return Ratings.Print(content, runs: Number(1, 400), firstSeed: Number(2, 0)) ? 0 : 1;
    default:
        return Usage.Print(args, """
            any [COUNT] [FIRST SEED]       plays runs with random squads, doors, speeds, pauses, revives, quitting and closing the game
            ratings [COUNT] [FIRST SEED]   plays runs by auto-play, and tells how many are won by the squads of each rating
            """);
}

int Number(int index, int usual) => args.Length > index ? int.Parse(args[index]) : usual;
