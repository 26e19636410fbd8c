using Bench;
using Engine.Desktop;
using Talvik.Files;

if (args is [StartBench.BareWindow])
{
    BareProgram.ShowWindow(static () => Console.WriteLine(StartBench.Shown));
    return;
}

// Figures of speed, one a line. Run it alone: other work on the machine spoils them.
var folders = GameFolders.Default;
Run("start", () =>
{
    using var bench = new StartBench();
    bench.Run();
});
Run("frame", new FrameBench(folders).Run);
Run("tweens", new TweenBench(folders).Run);
Run("fight", new FightBench(folders).Run);
Run("run-speed", new RunBench(folders).Speed);
Run("room-change", new RunBench(folders).RoomChange);
Run("fight", () => new PictureBench(folders).Run("fight", "scenes/crowd", after: 6));
Run("yard", () => new PictureBench(folders).Run("yard", "scenes/yard", after: 3));

// Names choose what is measured: ./bench frame
void Run(string name, Action measure)
{
    if (args.Length == 0 || args.Contains(name)) measure();
}
