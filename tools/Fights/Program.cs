// Plays thousands of fights through the real game, on all cores:
// dotnet run -c Release --project tools/Fights compare [fights]   the designed fights, beside the numbers that they should give
// dotnet run -c Release --project tools/Fights any [fights]       all sorts of fights, in which nothing impossible may happen
// dotnet run -c Release --project tools/Fights runs [runs]        whole runs of random squads: how many are won, by realm and by hero
// A third word says with which seed to begin. DOTNET_PROCESSOR_COUNT limits the processes.

using Fights;
using Fights.Anything;
using Fights.Balance;
using Fights.Comparing;

if (args is [Crew.Member, var place, var size, var name, var number, var first])
{
    using var game = new FightGame(Path.GetFullPath("content"));
    Find(name).Play(game, [.. Enumerable.Range(int.Parse(first), int.Parse(number)).Where(seed => seed % int.Parse(size) == int.Parse(place))]);
    return 0;
}
string task = args.FirstOrDefault() ?? "compare", fights = args.ElementAtOrDefault(1) ?? "300";
return Find(task).Report(Crew.Run(task, fights, args.ElementAtOrDefault(2) ?? "0")) ? 0 : 1;

static ITask Find(string name) => name switch
{
    "compare" => new Comparison(new ReferenceTable("tools/Fights/reference.md")),
    "any" => new AnyFights(),
    "runs" => new WholeRuns(),
    _ => throw new ArgumentException($"There is nothing called '{name}' to do."),
};
