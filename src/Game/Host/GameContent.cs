using Engine.Content;
using Engine.Objects;
using Engine.Sound.Recipes;
using Engine.Ui;

namespace Talvik.Host;

/// <summary>Everything authored, read and checked. Loading takes a moment: a worker does it while the title shows.</summary>
public sealed class GameContent
{
    private GameContent(ContentLibrary assets, RecipeBook sounds) => (Assets, Sounds) = (assets, sounds);

    public ContentLibrary Assets { get; }
    public RecipeBook Sounds { get; }

    /// <exception cref="ContentException">Names every mistake with its file and line.</exception>
    /// <param name="paintAtOnce">Art appears in the frame that first shows it: for pictures of single frames.</param>
    public static GameContent Load(string folder, bool paintAtOnce = false)
    {
        foreach (string layer in (string[])["UI", "3DRender", "Characters"]) Layer.Add(layer);
        var sounds = Task.Run(() => new RecipeBook(Path.Combine(folder, "sounds")));
        PaintBox.Current = new PaintBox(folder, paintAtOnce);
        var assets = ContentLibrary.Load(folder, [typeof(GameContent).Assembly], [new PaintFiles()]);
        return new GameContent(assets, sounds.GetAwaiter().GetResult());
    }
}
