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

    private GameContent(ContentLibrary assets, PaintBox look, RecipeBook figures, SoundLibrary sounds) =>
        (Assets, Look, Figures, Sounds) = (assets, look, figures, sounds);

    public ContentLibrary Assets { get; }
    public PaintBox Look { get; }
    public SoundBook Recipes => Sounds.Recipes;
    public RecipeBook Figures { get; }
    public SoundLibrary Sounds { get; }

    /// <exception cref="ContentException">Names every mistake with its file and line.</exception>
    /// <param name="cache">Where rendered sounds and art are kept. Without it clips are as long as ever, but silent.</param>
    /// <param name="paintAtOnce">Art appears in the frame that first shows it: for pictures of single frames.</param>
    /// <param name="checksAll">
    /// Not needed for files in which no mistake was found before. Most of it is then read when it is first asked for.
    /// </param>
    /// <param name="recipes">Those of the sounds, if somebody has begun to read them.</param>
    public static GameContent Load(string folder, string? cache = null, bool paintAtOnce = false, bool checksAll = true,
        Task<SoundBook>? recipes = null)
    {
        foreach (string layer in (string[])["UI", "3DRender", "Characters"]) Layer.Add(layer);
        var look = Beside(() => PaintBox.ForContent = new PaintBox(folder, paintAtOnce, CacheFor("art")));
        var figures = Beside(() => RecipeBook.Load(Path.Combine(folder, "figures")));
        var sounds = Beside(() => new SoundLibrary(recipes?.GetAwaiter().GetResult() ?? ReadSounds(folder, checksAll), CacheFor("sounds")));
        var assets = ContentLibrary.Load(folder, [typeof(GameContent).Assembly], FormatsWith(sounds), Names(figures),
            Task.WhenAll(look, figures, sounds), checksAll);
        return new GameContent(assets, look.Result, figures.Result, sounds.Result);

        string? CacheFor(string kind) => cache == null ? null : Path.Combine(cache, kind);
    }

    public static SoundBook ReadSounds(string folder, bool checksAll) => new(Path.Combine(folder, "sounds"), checksAll);

    /// <summary>
    /// The same for one more game of this process, which may change its assets. It takes a fraction of a load, and its clips are silent.
    /// </summary>
    public GameContent ForAnotherGame()
    {
        var sounds = new SoundLibrary(Recipes, cacheFolder: null);
        return new GameContent(Assets.LinkAnew(FormatsWith(Task.FromResult(sounds))), Look.ForAnotherGame(), Figures, sounds);
    }

    public void Dispose() => Sounds.Dispose();

    private static IContentFormat[] FormatsWith(Task<SoundLibrary> sounds) =>
        [new FolderFormat("sounds", file => SoundDefinitions.Read(file, sounds.Result)), new FolderFormat(BackendFolder)];

    /// <summary>On a thread of its own, since the loader keeps those of the pool busy.</summary>
    private static Task<T> Beside<T>(Func<T> work) => Task.Factory.StartNew(work, TaskCreationOptions.LongRunning);

    private static IEnumerable<(NameKind, string)> Names(Task<RecipeBook> figures)
    {
        foreach (string name in figures.Result.Recipes.Keys) yield return (NameKind.Figure, name);
        foreach (string name in new StateBook(figures.Result).Names) yield return (NameKind.Animation, name);
        foreach (var key in typeof(TrackerKeyConstants).GetFields()) yield return (NameKind.Counter, (string)key.GetRawConstantValue()!);
    }
}
