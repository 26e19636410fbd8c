using Lessons;

const string usage = """
    Plays the lessons in memory as a new player would. Run it where the folder "content" is.
    Lessons walk               all lessons as they are meant, with a diary of steps and clicks
    Lessons traps [LESSON...]  mischief at every step: there must always be a way on, and no gift may come twice
    Lessons barks [RUNS]       how often heroes and foes speak in a run, and how often they repeat themselves
    """;

string content = Path.GetFullPath("content");
var traps = new Traps(content);
switch (args)
{
    case [] or ["walk"]:
        traps.Walk(diary: Console.Out);
        return 0;
    case ["traps", .. var chosen]:
        traps.Walk();
        if (chosen.Except(traps.Lessons.Select(static lesson => lesson.Id)).FirstOrDefault() is { } unknown)
        {
            Console.Error.WriteLine($"No lesson is called {unknown}. There are {string.Join(", ", traps.Lessons.Select(static lesson => lesson.Id))}.");
            return 2;
        }
        return FindTraps(traps.Lessons.FindAll(lesson => chosen.Length == 0 || chosen.Contains(lesson.Id)));
    case ["barks", .. var runs] when runs.All(static word => int.TryParse(word, out _)):
        Chatter.Report(content, runs is [var number] ? int.Parse(number) : 20);
        return 0;
    default:
        return Usage.Print(args, usage);
}

int FindTraps(List<(string Id, int Steps)> lessons)
{
    int tried = 0, found = 0;
    foreach (var (id, steps) in lessons)
        for (int step = 0; step < steps; step++)
        {
            foreach (var mischief in Enum.GetValues<Mischief>()) Check($"{id} {step} {mischief}", () => traps.Try(id, step, mischief));
            Check($"{id} {step} Farm", () => traps.Farm(id, step) is not [_, ..] gained
                ? true
                : throw new InvalidOperationException($"Gives again: {string.Join(", ", gained)}"));
        }
    Console.WriteLine($"{tried} tried, {found} failed.");
    return found == 0 ? 0 : 1;

    void Check(string name, Func<bool> attempt)
    {
        try
        {
            if (attempt()) tried++;
        }
        catch (Exception trap)
        {
            (tried, found) = (tried + 1, found + 1);
            Console.WriteLine($"{name}: {trap.Message}");
        }
    }
}
