/*
 * Picks one of four reports from the command line; arguments that fit none get the usage text. The
 * walk has to come before any trap is tried, since it fills the list of lessons and keeps the
 * saves from which Traps.Try starts. FindTraps then crosses the chosen lessons with their steps
 * and kinds of mischief and plays these games side by side, and EndsWell turns what Try returns or
 * throws into a verdict. The exit code is 1 if a trap was found.
 */
using Lessons;
using Talvik.Host;

const string usage = """
    Plays the lessons in memory as a new player would. Run it where the folder "content" is.
    Lessons walk               all lessons as they are meant, with a diary of steps and clicks
    Lessons traps [LESSON...]  mischief at every step: there must always be a way on, and no gift may come twice
    Lessons barks [RUNS]       how often heroes and foes speak in a run, and how often they repeat themselves
    Lessons evening [GAMES]    how close the fights of the first two runs are, for whoever answers all that foes ask for, some of it, or nothing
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
        // Names can be checked only now, because Lessons is empty until Walk has begun.
        if (chosen.Except(traps.Lessons.Select(static lesson => lesson.Id)).FirstOrDefault() is { } unknown)
        {
            Console.Error.WriteLine($"No lesson is called {unknown}. There are {string.Join(", ", traps.Lessons.Select(static lesson => lesson.Id))}.");
            return 2;
        }
        return FindTraps(traps.Lessons.FindAll(lesson => chosen.Length == 0 || chosen.Contains(lesson.Id)));
    case ["barks", .. var runs] when runs.All(static word => int.TryParse(word, out _)):
        Chatter.Report(content, runs is [var number] ? int.Parse(number) : 20);
        return 0;
    case ["evening", .. var games] when games.All(static word => int.TryParse(word, out _)):
        Evening.Report(content, games is [var each] ? int.Parse(each) : 10);
        return 0;
    default:
        return Usage.Print(args, usage);
}

int FindTraps(List<(string Id, int Steps)> lessons)
{
    (string Lesson, int Step, Mischief Mischief)[] deeds =
    [
        .. from lesson in lessons
           from step in Enumerable.Range(0, lesson.Steps)
           from mischief in Enum.GetValues<Mischief>()
           select (lesson.Id, step, mischief),
    ];
    bool?[] ends = WindowlessGame.SideBySide(deeds.Length, Environment.ProcessorCount, i =>
        EndsWell(deeds[i].Lesson, deeds[i].Step, deeds[i].Mischief));
    // A null verdict counts neither as tried nor as failed: true, null and false print "2 tried, 1
    // failed." and return 1.
    int failed = ends.Count(static well => well == false);
    Console.WriteLine($"{ends.Count(static well => well != null)} tried, {failed} failed.");
    return failed == 0 ? 0 : 1;
}

// Nothing where this mischief cannot be done.
bool? EndsWell(string lesson, int step, Mischief mischief)
{
    // An exception is how Try reports a trap, so it becomes a verdict here and the remaining games
    // go on.
    try
    {
        return traps.Try(lesson, step, mischief) ? true : null;
    }
    catch (Exception trap)
    {
        Console.WriteLine($"{lesson} {step} {mischief}: {trap.Message}");
        return false;
    }
}
