/*
 * Measures the benches named in the arguments, or all of them if there are none. A single name is
 * measured in this process; otherwise a process is started for each name, one after another, and
 * does the measuring.
 */
using System.Diagnostics;
using Bench;
using Engine.Desktop;
using Talvik.Files;

// Comes before the check of names, which would refuse this argument as unknown.
if (args is [StartBench.BareWindow])
{
    BareProgram.ShowWindow(static () => Console.WriteLine(StartBench.Shown));
    return 0;
}

var folders = GameFolders.Default;
(string Name, Action Measure)[] benches =
[
    ("start", static () => WithPrograms(static bench => bench.Run())),
    ("process", static () => WithPrograms(static bench => bench.Memory())),
    ("frame", new FrameBench(folders).Run),
    ("tweens", new TweenBench(folders).Run),
    ("fight", new FightBench(folders).Run),
    ("run-speed", new RunBench(folders).Speed),
    ("room-change", new RunBench(folders).RoomChange),
    ("crowd", new CrowdBench(folders).Run),
    ("screens", new ScreenBench(folders).Open),
    ("screen-fps", new ScreenBench(folders).FrameRate),
    ("memory", new MemoryBench(folders).Run),
];
string[] names = [.. benches.Select(static bench => bench.Name)];
if (args.Except(names).Any())
    return Usage.Print(args,
        $"Bench [{string.Join('|', names)}]...   figures of speed, one a line. Run it alone: other work on the machine spoils them");

if (args is [var only])
{
    benches.Single(bench => bench.Name == only).Measure();
    return 0;
}
// The highest exit code is passed on: 0, 1, 0 gives 1, and the benches after the failed one still
// run.
return (args.Length == 0 ? names : args).Max(RunAlone);

// Each in a process of its own, so that none finds code compiled or memory filled by another.
static int RunAlone(string name)
{
    using var bench = Process.Start(StartBench.Program, [name]);
    bench.WaitForExit();
    return bench.ExitCode;
}

// Creates the StartBench only when its bench is measured, and disposes of it afterwards even if
// measuring throws.
static void WithPrograms(Action<StartBench> measure)
{
    using var bench = new StartBench();
    measure(bench);
}
