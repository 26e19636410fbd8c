// Lays the realms out thousands of times, from the repository's root:
// dotnet run -c Release --project tools/Realms -- layouts [count] | pay [runs]

using Realms;
using Talvik.Host;

using var game = new WindowlessGame(new WindowlessOptions(Path.GetFullPath("content")) { Seed = Environment.TickCount });
game.LoadSave();
int count = args.Length > 1 ? int.Parse(args[1]) : 2000;
switch (args)
{
    case ["layouts", ..]:
        var (layouts, faults) = Layouts.Check(game, count);
        faults.ForEach(Console.WriteLine);
        Console.WriteLine($"{layouts} layouts, {faults.Count} faults");
        return faults.Count == 0 ? 0 : 1;
    case ["pay", ..]:
        var figures = Pay.Measure(game, count);
        figures.ForEach(Console.WriteLine);
        return figures.TrueForAll(figure => figure.Agrees) ? 0 : 1;
    default:
        Console.WriteLine("layouts [count] | pay [runs]");
        return 2;
}
