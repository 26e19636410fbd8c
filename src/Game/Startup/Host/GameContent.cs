using Engine.Content;
using Engine.Objects;
using Engine.Sound;
using Engine.Sound.Recipes;
using Engine.Ui;
using Talvik.Audio;

namespace Talvik.Host;

/// <summary>Everything authored, read and checked. Loading takes a moment: a worker does it while the title shows.</summary>
public sealed class GameContent : IDisposable
{
    /// <summary>Not assets: the services that need these files read them.</summary>
    private const string BackendFolder = "config/backend";

    private GameContent(ContentLibrary assets, SoundBook recipes, SoundLibrary sounds) => (Assets, Recipes, Sounds) = (assets, recipes, sounds);

    public ContentLibrary Assets { get; }
    public SoundBook Recipes { get; }
    public SoundLibrary Sounds { get; }

    /// <exception cref="ContentException">Names every mistake with its file and line.</exception>
    /// <param name="soundCache">Where rendered sounds are kept. Without it clips are as long as ever, but silent.</param>
    /// <param name="paintAtOnce">Art appears in the frame that first shows it: for pictures of single frames.</param>
    /// <param name="recipes">Those of the folder, for whoever loads it again and again.</param>
    public static GameContent Load(string folder, string? soundCache = null, bool paintAtOnce = false, SoundBook? recipes = null)
    {
        foreach (string layer in (string[])["UI", "3DRender", "Characters"]) Layer.Add(layer);
        PaintBox.Current = new PaintBox(folder, paintAtOnce);
        recipes ??= new SoundBook(Path.Combine(folder, "sounds"));
        var sounds = new SoundLibrary(recipes, soundCache);
        return new GameContent(ContentLibrary.Load(folder, [typeof(GameContent).Assembly], [new SoundDefinitions(recipes, sounds), new FolderFormat(BackendFolder)]), recipes, sounds);
    }

    public void Dispose() => Sounds.Dispose();
}
