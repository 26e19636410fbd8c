using Engine.Content;
using Engine.Desktop;
using Engine.Injection;
using Engine.Loop;
using Engine.Objects;
using Engine.Rendering;
using Engine.Ui;

namespace Preview.Screens;

/// <summary>Draws screens and widgets of the game into files, as they are authored.</summary>
internal static class ScreenPicture
{
    public static void Save(string name, string file, float scale)
    {
        PaintBox.Current = new PaintBox("content", atOnce: true);
        var template = ContentLibrary.Load("content", [], [new PaintFiles()]).Get<Template>(name);
        GameScreen.Size = GameScreen.Design * scale;
        using var window = new GameWindow(new WindowOptions("Preview", IsHidden: true));
        using var loop = new GameLoop(DateTime.UtcNow);
        loop.Scenes.Create("preview", Container.Build());
        template.Root.Copy();
        loop.Step(1 / 60f);
        loop.Step(1 / 60f);

        var list = new DrawList();
        GameUi.Current.Draw(list);
        list.Clear();
        GameUi.Current.Draw(list); // by now all that stands still is painted at its true size
        window.Capture(list, (int)GameScreen.Width, (int)GameScreen.Height, samples: 1).Save(file);
        Console.WriteLine($"{file}: {list.Corners.Length / 6} quads in {list.Batches.Length} calls");
    }
}
