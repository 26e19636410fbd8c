using Engine.Diagnostics;
using Engine.Figures;
using Engine.Input;
using Engine.Objects;
using Engine.Scenes;
using Engine.Sound.Recipes;
using Engine.Ui;
using Talvik.Host;

namespace Game.Tests;

/// <summary>
/// Plays the whole game in memory, without a window and at any speed, as a player would: by clicks and keys.
/// What goes wrong inside the game fails the test, unless the test takes it out of the list.
/// </summary>
public sealed class Play : IDisposable
{
    private const float FrameTime = 1 / 60f;

    internal static readonly string Content = FindContent();
    private static readonly SoundBook Sounds = new(Path.Combine(Content, "sounds"));

    private readonly GameContent _content;
    private readonly GameHost _game;
    private readonly string _user = Directory.CreateTempSubdirectory("talvik-test-").FullName;

    private Play(FigureProfile? figures)
    {
        Log.Written += Note;
        GameScreen.Size = GameScreen.Design;
        _content = GameContent.Load(Content, recipes: Sounds);
        _game = new GameHost(_content, new HostOptions
        {
            Folders = new GameFolders(Content, _user, Path.Combine(_user, "cache")),
            Figures = figures,
            Start = new DateTime(2030, 1, 1, 12, 0, 0, DateTimeKind.Utc),
        });
        Ui = new UiProbe(Frame);
    }

    public UiProbe Ui { get; }
    public List<string> Problems { get; } = [];
    public Scene Place => _game.Loop.Scenes.Active!;

    /// <summary>Begins in an authored scene, such as "yard".</summary>
    /// <param name="prepare">Done before anything of the scene is there.</param>
    /// <param name="figures">Only for tests of what takes its time because figures are built.</param>
    public static Play Scene(string name, Action<Play>? prepare = null, FigureProfile? figures = null)
    {
        var play = new Play(figures);
        prepare?.Invoke(play);
        var opening = play._game.Open($"scenes/{name}");
        while (!opening.IsCompleted) play.Frame();
        opening.GetAwaiter().GetResult();
        play.Frame();
        return play;
    }

    public void For(float seconds)
    {
        double end = _game.Loop.Clock.RealSeconds + seconds;
        while (_game.Loop.Clock.RealSeconds < end) Frame();
    }

    /// <summary>Plays on until it happens. It has to happen within the time.</summary>
    public void Until(Func<bool> happened, float seconds)
    {
        for (double end = _game.Loop.Clock.RealSeconds + seconds; !happened(); Frame())
            Assert.True(_game.Loop.Clock.RealSeconds < end, $"It has not happened in {seconds} s. The log says: {string.Join('\n', Problems)}");
    }

    /// <summary>Plays on while workers have something to do, however long that is in the game.</summary>
    public void WaitFor(Func<bool> happened)
    {
        for (var since = DateTime.UtcNow; !happened(); Thread.Yield())
        {
            Assert.True(DateTime.UtcNow - since < TimeSpan.FromSeconds(30), $"It never happens. The log says: {string.Join('\n', Problems)}");
            Frame();
        }
    }

    /// <summary>Plays on until the game has done it.</summary>
    public T Finish<T>(Task<T> work)
    {
        WaitFor(() => work.IsCompleted);
        return work.GetAwaiter().GetResult();
    }

    public void Press(string key)
    {
        GameInput.Current.Feed.Press(key);
        Frame();
        GameInput.Current.Feed.Release(key);
        Frame();
    }

    public T Service<T>() where T : notnull => _game.Container.Resolve<T>();

    public void Frame() => _game.Step(FrameTime);

    public SceneObject Find(string path) => Place.Find(path) ?? throw new InvalidOperationException($"'{path}' is not in {Place.Name}.");

    /// <summary>Clicks where the player sees this point of the world.</summary>
    public void ClickWorld(Vector3 point)
    {
        var camera = _game.Container.Resolve<Engine.Cameras.CameraSteps>().Main ?? throw new InvalidOperationException("Nobody looks at the world.");
        var place = camera.View.ToScreen(point);
        Ui.MoveTo(new Vector2(place.X, place.Y));
        GameInput.Current.Feed.Press(ControlPaths.PointerButton);
        Frame();
        GameInput.Current.Feed.Release(ControlPaths.PointerButton);
        Frame();
    }

    public void Dispose()
    {
        _game.Dispose();
        _content.Dispose();
        Log.Written -= Note;
        Directory.Delete(_user, recursive: true);
        Assert.Empty(Problems);
    }

    private static string FindContent()
    {
        var at = new DirectoryInfo(AppContext.BaseDirectory);
        while (at != null && !File.Exists(Path.Combine(at.FullName, "content", "README.md"))) at = at.Parent;
        return Path.Combine(at?.FullName ?? throw new InvalidOperationException("The content folder is not above the tests."), "content");
    }

    private void Note(LogEntry entry)
    {
        if (entry.Kind != LogKind.Info) Problems.Add(entry.Kind == LogKind.Exception ? entry.Stack : entry.Text);
    }
}
