/*
 * Opens the hub scene from a save, adds walking heroes and copied buttons, then prints the time
 * and the memory of a frame. Frames run until each model has its picture, and then through the
 * warm-up, so that neither building nor compiling weighs on the figures. The time includes sending
 * the walkers to new places; the memory is taken from frames alone.
 */
using Engine.Content;
using Engine.Figures;
using Engine.Navigation;
using Engine.Objects;
using Engine.Rendering;
using Engine.Scenes;
using Engine.Ui;
using Talvik.Files;
using Talvik.Host;

namespace Bench;

/// <summary>What a frame of the courtyard costs without drawing, with 12 heroes on their way and 200 parts of interface.</summary>
internal sealed class FrameBench(GameFolders folders)
{
    private const int Heroes = 12, Parts = 200, Frames = 600, WarmUp = 6_000;

    private readonly DrawList _picture = new();
    private readonly Random _random = new(1);

    public void Run()
    {
        using var game = new WindowlessGame(new WindowlessOptions(folders.Content) { Figures = FigureProfile.Plain });
        game.LoadSave();
        var scene = game.Open("scenes/hub");
        var walkers = AddHeroes(game, scene);
        AddParts(game, scene);
        Frame(game);
        while (game.Loop.Scenes.FindAll<Model>().Exists(model => model.Picture == null)) Frame(game);
        int count = 0;
        void Step()
        {
            // True at count 0 too, so the heroes set off at once. The warm-up ends at 6000, a
            // multiple of 120, so measuring begins with a send.
            if (count++ % 120 == 0) Send(walkers);
            Frame(game);
        }
        for (int i = 0; i < WarmUp; i++) Step(); // until all code is compiled in full

        Figures.Print("frame-work", Work.Time(Frames, Step), "ms");
        Figures.Print("frame-alloc", Work.Memory(100, () => Frame(game)), "bytes");
    }

    private static List<Walker> AddHeroes(WindowlessGame game, Scene scene)
    {
        var lawn = game.Asset<Template>("templates/tests/lawn").Root.Copy(scene.Find("place"));
        var first = lawn.GetBelow<Walker>()!;
        return [first, .. Enumerable.Range(1, Heroes - 1).Select(i => first.Copy(new Vector3(i - 6, 0, -4), Quaternion.Identity, lawn))];
    }

    private static void AddParts(WindowlessGame game, Scene scene)
    {
        var screen = scene.Find("screens/screen")!;
        var button = game.Asset<Template>("widgets/button").Root;
        // A button counts as two graphics. The count also sets its place: 46 shifts it by (300,
        // -100), and a row holds ten.
        for (int count = screen.GetAllBelow<Graphic>().Count; count < Parts; count += 2)
        {
            var copy = button.Copy(screen);
            ((UiRect)copy.Transform).AnchoredPosition += new Vector2(count % 20 * 50, -(count / 20) * 50);
        }
    }

    private void Send(List<Walker> walkers)
    {
        // Targets lie within x -8 to 8 and z -6 to 4; the fixed seed repeats them in each run.
        foreach (var walker in walkers) walker.Destination = new Vector3(_random.NextSingle() * 16 - 8, 0, _random.NextSingle() * 10 - 6);
    }

    private void Frame(WindowlessGame game)
    {
        game.Frame();
        game.Host.Draw(_picture);
    }
}
