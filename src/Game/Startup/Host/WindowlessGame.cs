using System.Collections.Concurrent;
using System.Diagnostics;
using Engine.Content;
using Engine.Diagnostics;
using Engine.Loop;
using Engine.Scenes;
using Engine.Ui;
using R3;
using Talvik.Boot;
using Talvik.Config;
using Talvik.Files;
using Talvik.Saves;
using Talvik.Scenes;
using Talvik.Time;
using Talvik.Tutorials;

namespace Talvik.Host;

/// <summary>
/// The whole game in memory, at any speed, on a user folder of its own: for tests, tools and benches.
/// A warning, error or exception in the log fails whoever plays it, at the latest on disposal.
/// </summary>
public class WindowlessGame : IDisposable
{
    public const float FrameTime = 1 / 60f;

    /// <summary>Real time for whatever a game waits for, on a busy machine too.</summary>
    private static readonly TimeSpan Patience = TimeSpan.FromSeconds(60);

    /// <summary>Frames that are played at full speed while something is awaited.</summary>
    private const int Impatience = (int)(60 / FrameTime);

    /// <summary>By its folder. No game plays with it: each links assets of its own.</summary>
    private static readonly ConcurrentDictionary<string, Lazy<GameContent>> ReadContent = [];

    private readonly WindowlessOptions _options;
    private readonly Random _random = Random.Shared;
    private GameContent _content = null!;

    public WindowlessGame(WindowlessOptions options)
    {
        _options = options;
        Ui = new UiProbe(Frame);
        if (options.Save != null) File.WriteAllText(SaveFile, options.Save);
        if (options.Seed is { } seed) _random = new Random(seed);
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

    /// <summary>Does what a lesson's finger asks for.</summary>
    public void FollowFinger() => Ui.Follow(Service<FtueService>().FingerPointer!, For);

    public T Service<T>(string? id = null) where T : notnull => Host.Container.Resolve<T>(id);

    public T Asset<T>(string name) where T : Asset => Assets.Get<T>(name);

    /// <summary>Plays so many games, several at once, each on one thread from its start to its end.</summary>
    /// <param name="play">Is given the number of the game, from 0.</param>
    /// <returns>What came of them, in their order. If one of them throws, no more are begun.</returns>
    public static T[] SideBySide<T>(int games, int atOnce, Func<int, T> play)
    {
        var outcomes = new T[games];
        int begun = 0;
        Task.WaitAll([.. Enumerable.Range(0, Math.Min(games, atOnce))
            .Select(_ => Task.Factory.StartNew(Play, TaskCreationOptions.LongRunning))]);
        return outcomes;

        void Play()
        {
            try
            {
                for (int i; (i = Interlocked.Increment(ref begun) - 1) < games;) outcomes[i] = play(i);
            }
            catch
            {
                Interlocked.Exchange(ref begun, games);
                throw;
            }
        }
    }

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

    public void LoadSave() => Finish(Host.LoadSave());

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

    /// <summary>
    /// Plays on until it happens, however long that is in the game. It may depend on something outside, such as a server or the making of
    /// figures: so that no days pass in the game meanwhile, it slows down after a minute.
    /// </summary>
    public void WaitFor(Func<bool> happened)
    {
        long since = Stopwatch.GetTimestamp();
        for (int frames = 0; !happened(); frames++)
        {
            if (Stopwatch.GetElapsedTime(since) > Patience) throw Failure("It never happens.");
            if (frames > Impatience) Thread.Sleep(1);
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
        LocalFileHandler.FinishWriting();
        Stop();
        Directory.Delete(UserFolder, recursive: true);
        GC.SuppressFinalize(this);
        FailOnProblems();
    }

    private void Start(DateTime now)
    {
        _content = ReadContent.GetOrAdd(_options.Content, static folder => new(() => GameContent.Load(folder))).Value.ForAnotherGame();
        var folders = new GameFolders(_options.Content, UserFolder, Path.Combine(UserFolder, "cache"));
        var loop = new GameLoop(now) { Random = _random };
        loop.WorkAlone();
        Log.Written += Note; // before there are services, so that whatever they begin is heard too
        Host = new GameHost(_content, loop, new HostOptions { Folders = folders, Figures = _options.Figures, Rebind = _options.Rebind });
        if (!_options.Lessons) Service<IConfigService>().UpsertConfig(new TutorialConfig { TutorialsEnabled = false });
    }

    private void Stop()
    {
        Host.Dispose();
        _content.Dispose();
    }

    private InvalidOperationException Failure(string what)
    {
        string log = Problems.Count == 0 ? "no problem" : '\n' + string.Join('\n', Problems.Distinct().Take(10));
        string place = !GameLoop.IsRunning ? "It is closed."
            : $"The player is in {Loop.Scenes.Active?.Name ?? "no scene"} and reads: {string.Join(" | ", Ui.Texts())}";
        return new($"{what} {place}\nThe log tells {log}");
    }

    private void Note(LogEntry entry)
    {
        if (entry.Kind == LogKind.Info) return;
        lock (Problems) Problems.Add(entry.Kind == LogKind.Exception ? entry.Stack : entry.Text);
    }
}
