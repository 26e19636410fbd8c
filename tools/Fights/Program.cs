using Fights;
using Fights.Anything;
using Fights.Balance;
using Fights.Comparing;

const string usage = """
    Plays thousands of fights through the real game, on all cores. Run it where the folder "content" is.
    Fights compare [fights]   the designed fights, beside the numbers that they should give
    Fights any [fights]       all sorts of fights, in which nothing impossible may happen
    Fights runs [runs]        whole runs of random squads: how many are won, by realm and by hero
    """;

if (args is [Crew.Member, var place, var size, var name, var number])
{
    using var game = new FightGame(Path.GetFullPath("content"));
    Find(name)!.Play(game, [.. Enumerable.Range(0, int.Parse(number)).Where(seed => seed % int.Parse(size) == int.Parse(place))]);
    return 0;
}
string task = args.FirstOrDefault() ?? "compare", fights = args.ElementAtOrDefault(1) ?? "300";
if (Find(task) is not { } found || !int.TryParse(fights, out _) || args.Length > 2) return Usage.Print(args, usage);
return found.Report(Crew.Run(task, fights)) ? 0 : 1;

static ITask? Find(string name) => name switch
{
    "compare" => new Comparison(new ReferenceTable("tools/Fights/reference.md")),
    "any" => new AnyFights(),
    "runs" => new WholeRuns(),
    _ => null,
};
