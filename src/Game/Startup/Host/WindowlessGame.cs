using System.Collections.Concurrent;
using System.Diagnostics;
using Engine.Content;
using Engine.Diagnostics;
using Engine.Loop;
using Engine.Scenes;
using Engine.Ui;
using R3;
using Talvik.Analytics;
using Talvik.Boot;
using Talvik.Config;
using Talvik.Files;
using Talvik.Saves;
using Talvik.Scenes;
using Talvik.Time;
using Talvik.Tutorials;
using Talvik.UI;

namespace Talvik.Host;

/// <summary>
/// The whole game in memory, at any speed, on a user folder of its own: for tests, tools and benches.
/// A warning, error or exception in the log fails whoever plays it, at the latest on disposal.
/// </summary>
public class WindowlessGame : IDisposable
{
    public const float FrameTime = 1 / 60f;

    /// <summary>Real time that workers get for a load or a save, on a busy machine too.</summary>
    private static readonly TimeSpan Patience = TimeSpan.FromSeconds(60);

    /// <summary>The first load of each folder. Later games take its recipes, which never change in play, or all of it.</summary>
    private static readonly ConcurrentDictionary<string, GameContent> SharedContent = [];

    private readonly WindowlessOptions _options;
    private GameContent _content = null!;

    public WindowlessGame(WindowlessOptions options)
    {
        _options = options;
        Ui = new UiProbe(Frame);
        if (options.Save != null) File.WriteAllText(SaveFile, options.Save);
        if (options.Seed is { } seed) GameRandom.Source = new Random(seed);
        GameScreen.Size = GameScreen.Design;
        Log.Written += Note; // first, so that whatever the game begins is heard too
        Start(options.Start);
    }

    public GameHost Host { get; private set; } = null!;
    public GameLoop Loop => Host.Loop;
    public ContentLibrary Assets => _content.Assets;
    public UiProbe Ui { get; }
    public string UserFolder { get; } = Directory.CreateTempSubdirectory("talvik-").FullName;
    public string SaveFile => Path.Combine(UserFolder, SaveService.SaveFileName);

    /// <summary>What went wrong inside the game. Whoever expects a problem takes it out of the list.</summary>
    public List<string> Problems { get; } = [];

    /// <summary>The scene in which the player is.</summary>
    public Scene Place => Loop.Scenes.Active!;

    /// <summary>Where a lesson's finger asks for a click, unless something covers that point.</summary>
    public Vector2? FingerTarget => Service<FtueService>().FingerTarget;

    /// <summary>Clicks there, or holds the button if that is what the lesson is about.</summary>
    public void FollowFinger(Vector2 target) =>
        Ui.ClickAt(target, hold: Service<FtueService>().FingerPointer?.Target.Get<HoldToSelect>() == null ? null : () => For(seconds: 1));

    public T Service<T>(string? id = null) where T : notnull => Host.Container.Resolve<T>(id);

    public T Asset<T>(string name) where T : Asset => Assets.Get<T>(name);

    /// <summary>
    /// Starts as a player does. Returns when the courtyard is revealed, or with lessons, when the first of them may begin.
    /// </summary>
    public void BootUp()
    {
        bool revealed = false;
        using var watch = Service<SceneLoaderService>().Revealed.Subscribe(_ => revealed = true);
        Open("scenes/boot");
        WaitFor(() => _options.Lessons ? Service<BootService>().Initialised : revealed);
    }

    /// <summary>Closes the game and boots it again on the same user folder.</summary>
    /// <param name="after">How long the game stays closed; negative for a clock that was set back.</param>
    /// <param name="killed">The game has no chance to save once more, as when the power goes off.</param>
    public void Restart(TimeSpan after = default, bool killed = false)
    {
        var now = Service<TimeService>().Now; // with the debug offset, which a player's save does not keep
        LocalFileHandler.FinishWriting();
        byte[]? lastSave = killed && File.Exists(SaveFile) ? File.ReadAllBytes(SaveFile) : null;
        Stop();
        if (lastSave != null) File.WriteAllBytes(SaveFile, lastSave);
        Start(now + after);
        BootUp();
    }

    /// <summary>Hands the save to the services, as the boot scene would: for games that begin in another scene.</summary>
    public void LoadSave()
    {
        Service<AnalyticsService>().Initialise(); // services report while they load
        var saves = Service<SaveService>();
        saves.Initialise([.. Host.Container.ResolveAll<ISaveHandler>()]);
        Finish(saves.Load().LastAsync());
    }

    /// <summary>Loads a scene beside those that are there.</summary>
    public Scene Open(string scene)
    {
        var opened = Finish(Host.Open(scene));
        Frame();
        return opened;
    }

    public virtual void Frame() => Host.Step(FrameTime);

    /// <summary>Lets this many seconds of real time pass in the game.</summary>
    public void For(float seconds)
    {
        for (int frames = (int)MathF.Round(seconds / FrameTime); frames > 0; frames--) Frame();
    }

    /// <summary>Plays on until it happens, which it must within these seconds of the game's real time.</summary>
    public void Until(Func<bool> happened, float seconds)
    {
        for (double end = Loop.Clock.RealSeconds + seconds; !happened(); Frame())
            if (Loop.Clock.RealSeconds >= end) throw Failure($"It has not happened in {seconds} s.");
    }

    /// <summary>Plays on until something happens that a worker thread brings about, however long that is in the game.</summary>
    public void WaitFor(Func<bool> happened)
    {
        for (long since = Stopwatch.GetTimestamp(); !happened(); Thread.Yield())
        {
            if (Stopwatch.GetElapsedTime(since) > Patience) throw Failure("It never happens.");
            Frame();
        }
    }

    /// <summary>Plays on until the work is done.</summary>
    public T Finish<T>(Task<T> work)
    {
        WaitFor(() => work.IsCompleted);
        return work.GetAwaiter().GetResult();
    }

    public void FailOnProblems()
    {
        if (Problems.Count > 0) throw Failure("Something went wrong inside the game.");
    }

    public void Dispose()
    {
        Stop();
        Log.Written -= Note;
        GameRandom.Source = Random.Shared;
        Directory.Delete(UserFolder, recursive: true);
        GC.SuppressFinalize(this);
        FailOnProblems();
    }

    private void Start(DateTime now)
    {
        string content = _options.Content;
        var shared = SharedContent.GetOrAdd(content, static folder => GameContent.Load(folder));
        _content = _options.SharesAssets ? shared : GameContent.Load(content, earlier: shared);
        var folders = new GameFolders(content, UserFolder, Path.Combine(UserFolder, "cache"));
        Host = new GameHost(_content,
            new HostOptions { Folders = folders, Figures = _options.Figures, Start = now, Rebind = _options.Rebind });
        if (!_options.Lessons) Service<IConfigService>().UpsertConfig(new TutorialConfig { TutorialsEnabled = false });
    }

    private void Stop()
    {
        Host.Dispose();
        if (!_options.SharesAssets) _content.Dispose();
    }

    private InvalidOperationException Failure(string what) =>
        new($"{what} The log says:\n{string.Join('\n', Problems.Distinct().Take(10))}");

    private void Note(LogEntry entry)
    {
        if (entry.Kind == LogKind.Info) return;
        lock (Problems) Problems.Add(entry.Kind == LogKind.Exception ? entry.Stack : entry.Text);
    }
}
