using Engine.Content;
using Engine.Figures.Motion;
using Engine.Figures.Recipes;
using Engine.Objects;
using Engine.Sound;
using Engine.Sound.Recipes;
using Engine.Ui;
using Talvik.Audio;
using Talvik.Counters;

namespace Talvik.Host;

/// <summary>Everything authored, read and checked. Loading takes a moment: a worker does it while the title shows.</summary>
public sealed class GameContent : IDisposable
{
    /// <summary>Not assets: the services that need these files read them.</summary>
    private const string BackendFolder = "config/backend";

    private GameContent(ContentLibrary assets, SoundBook recipes, RecipeBook figures, SoundLibrary sounds) =>
        (Assets, Recipes, Figures, Sounds) = (assets, recipes, figures, sounds);

    public ContentLibrary Assets { get; }
    public SoundBook Recipes { get; }
    public RecipeBook Figures { get; }
    public SoundLibrary Sounds { get; }

    /// <exception cref="ContentException">Names every mistake with its file and line.</exception>
    /// <param name="cache">Where rendered sounds and art are kept. Without it clips are as long as ever, but silent.</param>
    /// <param name="paintAtOnce">Art appears in the frame that first shows it: for pictures of single frames.</param>
    /// <param name="earlier">An earlier load of this folder, whose recipes of sounds and figures are used again.</param>
    public static GameContent Load(string folder, string? cache = null, bool paintAtOnce = false, GameContent? earlier = null)
    {
        foreach (string layer in (string[])["UI", "3DRender", "Characters"]) Layer.Add(layer);
        var paintBox = Task.Run(() => new PaintBox(folder, paintAtOnce, CacheFor("art")));
        var figureBook = Task.Run(() => earlier?.Figures ?? RecipeBook.Load(Path.Combine(folder, "figures")));
        var recipes = earlier?.Recipes ?? new SoundBook(Path.Combine(folder, "sounds"));
        var sounds = new SoundLibrary(recipes, CacheFor("sounds"));
        var figures = figureBook.GetAwaiter().GetResult();
        PaintBox.Current = paintBox.GetAwaiter().GetResult();
        IContentFormat[] formats = [new SoundDefinitions(recipes, sounds), new FolderFormat(BackendFolder)];
        var assets = ContentLibrary.Load(folder, [typeof(GameContent).Assembly], formats, Names(figures));
        return new GameContent(assets, recipes, figures, sounds);

        string? CacheFor(string kind) => cache == null ? null : Path.Combine(cache, kind);
    }

    public void Dispose() => Sounds.Dispose();

    private static IEnumerable<(NameKind, string)> Names(RecipeBook figures) =>
    [
        .. figures.Recipes.Keys.Select(static name => (NameKind.Figure, name)),
        .. new StateBook(figures).Names.Select(static name => (NameKind.Animation, name)),
        .. typeof(TrackerKeyConstants).GetFields().Select(static key => (NameKind.Counter, (string)key.GetRawConstantValue()!)),
    ];
}
