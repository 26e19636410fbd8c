using Engine.Cameras;
using Engine.Figures;
using Engine.Injection;
using Engine.Objects;
using Talvik.Host;

namespace Game.Tests;

/// <summary>
/// Plays the whole game in memory, without a window and at any speed, as a player would: by clicks and keys.
/// What goes wrong inside the game fails the test, unless the test takes it out of the list.
/// </summary>
public sealed class Play(WindowlessOptions options) : WindowlessGame(options)
{
    internal static readonly string Content = FindContent();

    /// <summary>Starts through the boot scene. Without lessons it returns in the courtyard.</summary>
    /// <param name="save">The text of a save file.</param>
    public static Play Boot(int seed = 1, string? save = null, bool lessons = false) =>
        Begin(new WindowlessOptions(Content) { Seed = seed, Save = save, Lessons = lessons }, static play => play.BootUp());

    /// <summary>No scene, but all services, and the save is loaded.</summary>
    public static Play Services(Action<Bindings>? rebind = null, string? save = null) =>
        Begin(new WindowlessOptions(Content) { Seed = 1, Rebind = rebind, Save = save }, static play => play.LoadSave());

    /// <summary>Begins in an authored scene, such as "hub", as a new game that saves.</summary>
    /// <param name="prepare">Done before anything of the scene is there.</param>
    /// <param name="figures">Only for tests of what takes its time because figures are built.</param>
    public static Play Scene(string name, Action<Play>? prepare = null, FigureProfile? figures = null, bool lessons = false) =>
        Begin(new WindowlessOptions(Content) { Seed = 1, Figures = figures, Lessons = lessons }, play =>
        {
            if (name != "boot") play.LoadSave();
            prepare?.Invoke(play);
            play.Open($"scenes/{name}");
        });

    public void Press(string key) => Ui.Key(key);

    public SceneObject Find(string path) => Place.Find(path) ?? throw new InvalidOperationException($"'{path}' is not in {Place.Name}.");

    /// <summary>Clicks where the player sees this point of the world.</summary>
    public void ClickWorld(Vector3 point)
    {
        var camera = Service<CameraSteps>().Main ?? throw new InvalidOperationException("Nobody looks at the world.");
        var place = camera.View.ToScreen(point);
        Ui.ClickAt(new Vector2(place.X, place.Y));
    }

    /// <summary>A game that fails to begin is closed, or it would fail all later tests too.</summary>
    private static Play Begin(WindowlessOptions options, Action<Play> begin)
    {
        var play = new Play(options);
        try
        {
            begin(play);
            return play;
        }
        catch
        {
            play.Problems.Clear();
            play.Dispose();
            throw;
        }
    }

    private static string FindContent()
    {
        var at = new DirectoryInfo(AppContext.BaseDirectory);
        while (at != null && !File.Exists(Path.Combine(at.FullName, "content", "README.md"))) at = at.Parent;
        return Path.Combine(at?.FullName ?? throw new InvalidOperationException("The content folder is not above the tests."), "content");
    }
}
