/*
 * Sets up a running game with a single screen for the tests of the user interface. The constructor
 * prepares the paint box and the window size, shows the content on a canvas and lets one frame
 * pass, so that a test can ask the probe at once. Show can add further canvases later, and Dispose
 * ends the game before its content folder.
 */
using Engine.Content;
using Engine.Loop;
using Engine.Objects;
using Engine.Tests.Content;
using Engine.Ui;

namespace Engine.Tests.Ui;

/// <summary>A game that shows one screen, written as in content files, on a canvas that is called after it.</summary>
public sealed class ScreenFixture : IDisposable
{
    /// <summary>
    /// Made on first use and shared by all fixtures; each game takes its own from it by
    /// ForAnotherGame.
    /// </summary>
    private static readonly Lazy<PaintBox> Box = new(() => new PaintBox(GameFiles.Content, atOnce: true));

    private readonly ContentFolder _folder = new();
    private readonly GameFixture _game = new();

    public ScreenFixture(string content, float width = 1280, float height = 720)
    {
        Loop.PaintBox = Box.Value.ForAnotherGame();
        GameScreen.Size = new Vector2(width, height);
        Probe = new UiProbe(() => _game.Frames(1));
        Canvas = Show("screen", content);
        _game.Frames(1);
    }

    public GameLoop Loop => _game.Loop;
    public UiProbe Probe { get; }
    public SceneObject Canvas { get; }
    public List<string> Problems => _game.Problems;

    public SceneObject Show(string name, string content, string layer = "Screens")
    {
        // With two dollar signs only double braces are filled in, so the single ones stay as part
        // of the content.
        string text = $$"""{ "Template": { "UiRect": "fill", "Canvas": { "layer": "{{layer}}" }, {{content}} } }""";
        return _folder.With(name, text).Load().Get<Template>(name).Root.Copy();
    }

    public T Get<T>(string path) where T : class => Probe.Get<T>(path);

    /// <summary>
    /// The cast throws if the object at that path has a transform that is no UiRect.
    /// </summary>
    public UiRect Rect(string path) => (UiRect)Probe.Find(path).Transform;

    public void Frames(int count) => _game.Frames(count);

    public void Dispose()
    {
        _game.Dispose();
        _folder.Dispose();
    }
}
