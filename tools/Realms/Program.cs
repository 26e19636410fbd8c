/*
 * Checks a mode and up to two whole numbers, starts a game on the folder "content", loads its save
 * and hands it to the measurement that the mode names. Pay, Quests and Openings give rows that
 * Tell prints and judges, while TellLayouts prints the faults that Layouts finds. Either way the
 * exit code is 0 when everything holds and 1 when something does not.
 */
using Realms;
using Talvik.Host;

const string usage = """
    Lays the realms out thousands of times. Run it where the folder "content" is.
    Realms layouts [count] [seed]   each realm at each of its levels, so often (2000): is there one that no party could play?
    Realms pay [runs] [seed]        what so many runs (2000) pay, beside the plan
    Realms quests [players] [seed]  how many runs each quest takes so many players (2000) who keep to the main way:
                                    does a beaten boss open the next level?
    Realms openings [runs] [seed]   how often neighbouring fights begin alike, in so many runs (2000) at each level
    """;
// Parsing as uint turns away negative numbers as well as words; with no arguments the pattern
// already fails.
if (args is not (["layouts" or "pay" or "quests" or "openings", ..] and { Length: <= 3 })
    || !args.Skip(1).All(static word => uint.TryParse(word, out _)))
    return Usage.Print(args, usage);

int count = int.Parse(args.ElementAtOrDefault(1) ?? "2000"), seed = int.Parse(args.ElementAtOrDefault(2) ?? "0");
using var game = new WindowlessGame(new WindowlessOptions(Path.GetFullPath("content")) { Seed = seed });
game.LoadSave();
return args[0] switch
{
    "pay" => Tell(Pay.Measure(game, count), static figure => figure.Agrees),
    "quests" => Tell(Quests.Measure(game, count), static level => level.Holds),
    "openings" => Tell(Openings.Measure(game, count), static level => level.Differ),
    _ => TellLayouts(),
};

static int Tell<T>(List<T> rows, Predicate<T> isRight)
{
    rows.ForEach(static row => Console.WriteLine(row));
    // An empty list passes, since TrueForAll holds for no rows.
    return rows.TrueForAll(isRight) ? 0 : 1;
}

int TellLayouts()
{
    var (layouts, faults) = Layouts.Check(game, count);
    faults.ForEach(Console.WriteLine);
    Console.WriteLine($"{layouts} layouts, {faults.Count} faults");
    return faults.Count == 0 ? 0 : 1;
}
