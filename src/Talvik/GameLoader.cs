using System.Diagnostics;
using System.IO.Enumeration;
using Engine.Content;
using Engine.Desktop.Drawing;
using Engine.Figures.Motion;
using Engine.Figures.Store;
using Engine.Loop;
using Engine.Sound.Recipes;
using Engine.Ui;
using R3;
using Talvik.Boot;
using Talvik.Hints;
using Talvik.Host;
using Talvik.Scenes;

namespace Talvik;

/// <summary>
/// Makes the game ready while the title shows, and boots it, up to where it leaves the title. The window has its hands full meanwhile: it
/// gets ready to draw the world.
/// </summary>
internal sealed class GameLoader
{
    private const string Boot = "boot", Courtyard = "scenes/hub";

    private static readonly string[] FirstScenes = [$"scenes/{Boot}", "scenes/loading", Courtyard];

    /// <summary>After the boot, when the game rests for a moment before it opens the courtyard: work then delays nobody.</summary>
    private static readonly TimeSpan UntilRest = TimeSpan.FromSeconds(0.08);

    /// <summary>How long the boot may go on unseen. Whatever takes longer, such as a download, has more to tell than the title.</summary>
    private static readonly TimeSpan LongestUnseen = TimeSpan.FromSeconds(0.8);

    private readonly Options _options;
    private readonly Task<bool> _hasChanged;
    private readonly Task<SoundBook> _sounds;

    /// <summary>Reads a little before there is a window. More would delay that: it opens much slower beside other work.</summary>
    public GameLoader(Options options)
    {
        _options = options;
        string content = options.Folders.Content;
        _hasChanged = Task.Run(() => HasChanged(content));
        _sounds = Task.Run(() => GameContent.ReadSounds(content, checksAll: _hasChanged.Result));
    }

    /// <summary>On a thread of its own: the game leaves its mark there.</summary>
    /// <param name="size">Size of the window in real pixels.</param>
    public Task<LoadedGame> Load(DrawingQuality quality, Vector2 size, TitleScreen title) =>
        Task.Factory.StartNew(() => LoadHere(quality, size, title), TaskCreationOptions.LongRunning);

    /// <summary>What is published was checked before. Whoever changes it afterwards hears of all mistakes at the next start.</summary>
    private static bool HasChanged(string content)
    {
        var published = File.GetLastWriteTimeUtc(Path.Combine(content, "published")); // long ago if it never was
        var all = new EnumerationOptions { RecurseSubdirectories = true };
        return new FileSystemEnumerable<bool>(content, (ref file) => !file.IsDirectory && file.LastWriteTimeUtc > published, all)
            .Contains(true);
    }

    private LoadedGame LoadHere(DrawingQuality quality, Vector2 size, TitleScreen title)
    {
        var folders = _options.Folders;
        var loop = new GameLoop(start: null); // first, so that the game hears of what goes wrong while it loads and renders
        var content = GameContent.Load(folders.Content, folders.Cache, checksAll: _hasChanged.Result, recipes: _sounds);
        Task.Run(() => Array.ForEach(FirstScenes, scene => content.Assets.Get<Template>(scene).Build())).Detach();
        content.Look.Atlas.PrepareNextPage();
        GameScreen.Size = size;
        var game = new GameHost(content, loop, new HostOptions { Folders = folders, Figures = quality.Figures });
        game.Backdrop = title.Picture;
        bool isNewPlayer = _options.IsForNewPlayer;
        var (courtyard, figures) = (content.Assets.Get<Template>(Courtyard), game.Container.Resolve<FigureStore>());
        if (!isNewPlayer) Task.Run(() => FirstStart.BuildFigures(courtyard, figures)).Detach(); // the game boots meanwhile
        if (_options.IsForTesters) game.OpenDebugTools();
        game.Container.Resolve<HintService>().NextSplashHint = title.Hint;
        var loaded = new LoadedGame(content, game);
        Open(loaded, _options.Scene ?? Boot);
        if (_options.Scene == null) BootUnseen(loaded);
        else StartGarbage.Collect();
        return loaded;
    }

    private static void Open(LoadedGame loaded, string scene)
    {
        var opening = loaded.Game.Open($"scenes/{scene}");
        while (!opening.IsCompleted) StepUnseen(loaded);
        opening.GetAwaiter().GetResult();
    }

    private static void BootUnseen(LoadedGame loaded)
    {
        var services = loaded.Game.Container;
        services.Resolve<BootService>().ObserveInitialised.Where(static done => done).Take(1).Delay(UntilRest).Subscribe(_ =>
        {
            services.Resolve<MoveBook>(); // reads all poses, for which the first hero would wait
            StartGarbage.Collect();
            StartGarbage.Leave(StartGarbage.AfterRest);
        });
        var places = services.Resolve<SceneLoaderService>();
        for (var clock = Stopwatch.StartNew(); !places.IsLoading && clock.Elapsed < LongestUnseen;) StepUnseen(loaded);
    }

    /// <summary>No screen sets the pace here.</summary>
    private static void StepUnseen(LoadedGame loaded)
    {
        loaded.Step();
        Thread.Sleep(1);
    }
}
