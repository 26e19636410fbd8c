using Bench;
using Engine.Desktop;
using Talvik.Files;

if (args is [StartBench.BareWindow])
{
    BareProgram.ShowWindow(static () => Console.WriteLine(StartBench.Shown));
    return 0;
}

var folders = GameFolders.Default;
(string Name, Action Measure)[] benches =
[
    ("start", MeasureStart),
    ("frame", new FrameBench(folders).Run),
    ("tweens", new TweenBench(folders).Run),
    ("fight", new FightBench(folders).Run),
    ("run-speed", new RunBench(folders).Speed),
    ("room-change", new RunBench(folders).RoomChange),
    ("fight", new CrowdBench(folders).Run),
];
string[] names = [.. benches.Select(static bench => bench.Name).Distinct()];
if (args.Except(names).Any())
    return Usage.Print(args, $"Bench [{string.Join('|', names)}]...   figures of speed, one a line. Run it alone: other work on the machine spoils them");

foreach (var (name, measure) in benches)
    if (args.Length == 0 || args.Contains(name)) measure();
return 0;

static void MeasureStart()
{
    using var bench = new StartBench();
    bench.Run();
}
