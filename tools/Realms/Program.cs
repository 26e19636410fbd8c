// Lays the realms out thousands of times. Run it from the repository's root.

using Realms;
using Talvik.Host;

if (args is not ["layouts" or "pay", ..]) return Usage.Print(args, "layouts [count for each realm and level] | pay [runs]");

using var game = new WindowlessGame(new WindowlessOptions(Path.GetFullPath("content")) { Seed = Environment.TickCount });
game.LoadSave();
int count = args.Length > 1 ? int.Parse(args[1]) : 2000;
if (args[0] == "pay")
{
    var figures = Pay.Measure(game, count);
    figures.ForEach(Console.WriteLine);
    return figures.TrueForAll(figure => figure.Agrees) ? 0 : 1;
}

var (layouts, faults) = Layouts.Check(game, count);
faults.ForEach(Console.WriteLine);
Console.WriteLine($"{layouts} layouts, {faults.Count} faults");
return faults.Count == 0 ? 0 : 1;
