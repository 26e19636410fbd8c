using Engine.Figures;
using Engine.Navigation;
using Engine.Objects;
using Engine.Rendering;
using Engine.Scenes;
using Engine.Ui;
using Talvik.Host;

namespace Bench;

/// <summary>What a frame of the yard costs without drawing, with 12 heroes on their way and 200 parts of interface.</summary>
internal sealed class FrameBench(GameFolders folders)
{
    private const float FrameTime = 1 / 60f;
    private const int Heroes = 12, Parts = 200, Frames = 600;

    private readonly DrawList _picture = new();
    private readonly Random _random = new(1);

    public void Run()
    {
        using var content = GameContent.Load(folders.Content);
        using var game = new GameHost(content, new HostOptions { Folders = folders, Figures = FigureProfile.Plain });
        var scene = Open(game);
        var walkers = AddHeroes(content, scene);
        AddParts(content, scene);
        Frame(game);
        while (Engine.Loop.GameLoop.Current.Scenes.FindAll<Model>().Exists(model => model.Picture == null)) Frame(game);
        int count = 0;
        void Step()
        {
            if (count++ % 120 == 0) Send(walkers);
            Frame(game);
        }
        for (int i = 0; i < Frames; i++) Step();

        Figures.Print("frame-work", Work.Time(Frames, Step), "ms");
        Figures.Print("frame-alloc", Work.Memory(100, () => Frame(game)), "bytes");
    }

    private static Scene Open(GameHost game)
    {
        var opening = game.Open("scenes/yard");
        while (!opening.IsCompleted) game.Step(FrameTime);
        return opening.GetAwaiter().GetResult();
    }

    private static List<Walker> AddHeroes(GameContent content, Scene scene)
    {
        var template = content.Assets.Get<Engine.Content.Template>("templates/stroller").Root;
        var walkers = Engine.Loop.GameLoop.Current.Scenes.FindAll<Walker>();
        while (walkers.Count < Heroes) walkers.Add(template.Copy(new Vector3(walkers.Count - 6, 0, -4), Quaternion.Identity, scene.Find("place")).Get<Walker>()!);
        return walkers;
    }

    private static void AddParts(GameContent content, Scene scene)
    {
        var screen = scene.Find("screen")!;
        var button = content.Assets.Get<Engine.Content.Template>("widgets/button").Root;
        for (int count = screen.GetAllBelow<Graphic>().Count; count < Parts; count += 2)
        {
            var copy = button.Copy(screen);
            ((UiRect)copy.Transform).AnchoredPosition += new Vector2(count % 20 * 50, -(count / 20) * 50);
        }
    }

    private void Send(List<Walker> walkers)
    {
        foreach (var walker in walkers) walker.Destination = new Vector3(_random.NextSingle() * 16 - 8, 0, _random.NextSingle() * 10 - 6);
    }

    private void Frame(GameHost game)
    {
        game.Step(FrameTime);
        game.Draw(_picture);
    }
}
