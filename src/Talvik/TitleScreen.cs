using System.Diagnostics;
using Engine.Content;
using Engine.Desktop;
using Engine.Painting;
using Engine.Painting.Text;
using Engine.Rendering;
using Engine.Ui;
using Talvik.Hints;

namespace Talvik;

/// <summary>What is seen before there is a game: the title picture, and hints to read as soon as a worker has painted them.</summary>
internal sealed class TitleScreen
{
    /// <summary>Its file in the content folder.</summary>
    public const string PictureName = "title.png";

    private const float HintTime = 4, IconMargin = 20, IconSize = 40;

    /// <summary>
    /// Where the hint stands, in units from the lower middle of the screen. The download screen that follows uses the same position.
    /// </summary>
    private static readonly Area HintPlace = new(-500, 24, 500, 88), LoadingPlace = new(300, 78, 476, 120);

    /// <summary>Nothing moves, and the processor has better things to do than to draw this again and again.</summary>
    private static readonly TimeSpan FrameTime = TimeSpan.FromSeconds(1.0 / 15);

    private readonly string _content;
    private readonly GameWindow _window;
    private readonly Stopwatch _clock = Stopwatch.StartNew();
    private readonly DrawList _list = new();
    private readonly float _scale;
    private readonly int _firstHint;
    private Task<List<QuadList>>? _hints;

    /// <param name="picture">Was read while the window opened.</param>
    /// <param name="isForNewPlayer">The first hints are for those who know nothing yet.</param>
    public TitleScreen(GameWindow window, Task<Texture> picture, string content, bool isForNewPlayer)
    {
        (_window, _content, _firstHint) = (window, content, isForNewPlayer ? 0 : Random.Shared.Next(1000));
        Picture = new Backdrop(picture.GetAwaiter().GetResult());
        Frame();
        _scale = GameScreen.ScaleOf(new Vector2(window.Width, window.Height));
    }

    public Backdrop Picture { get; }

    /// <summary>
    /// Index of the hint now shown, to be taken modulo their number. Every start begins with another, but for the very first.
    /// </summary>
    public int Hint => _firstHint + (int)(_clock.Elapsed.TotalSeconds / HintTime);

    public static Task<Texture> ReadPicture(string content) => Task.Run(() => PictureFile.Read(Path.Combine(content, PictureName)));

    /// <summary>
    /// Stands there until the work is done, or the player has closed the window. Meanwhile the window gets ready to draw the world.
    /// </summary>
    public void ShowDuring(Task work)
    {
        _hints = Task.Run(PaintHints);
        while (!work.IsCompleted && _window.IsOpen)
        {
            Frame();
            var next = _clock.Elapsed + FrameTime;
            for (TimeSpan left; !work.IsCompleted && (left = next - _clock.Elapsed) > TimeSpan.Zero;)
                if (!_window.GetReady()) Task.WaitAny([work], left);
        }
        _hints = null; // they hold a page of painted pictures, in memory and on the graphics card
    }

    private void Frame()
    {
        _window.ReadInput(); // there is nothing yet that could hear the player
        _list.Clear();
        Picture.Draw(_list, new Vector2(_window.Width, _window.Height));
        if (_hints is { IsCompletedSuccessfully: true, Result: var hints }) DrawHint(hints[Hint % hints.Count]);
        _window.Show(_list);
    }

    private void DrawHint(QuadList hint)
    {
        var middle = Matrix3x2.CreateTranslation(MathF.Round(_window.Width / 2f), 0);
        foreach (ref readonly var quad in hint.Span) _list.Add(quad, middle, Rgba.White);
    }

    private List<QuadList> PaintHints()
    {
        var texts = ContentLibrary.Load(Path.Combine(_content, "hints"), [typeof(GameHintDatabase).Assembly]).Get<GameHintDatabase>("game")
            .GetHints(HintContext.SplashScreen);
        var box = new PaintBox(_content, pageSize: 1024);
        return texts.ConvertAll(text =>
        {
            var quads = new QuadList();
            PaintSign(box, quads, HintPlace, "page", text, "body");
            int icon = Pixels(IconSize);
            box.Pictures.Get("info", box.Look.Picture("paper"), icon, icon, _scale)
                .Write(quads, Pixels(HintPlace.Left + IconMargin), Pixels((HintPlace.Bottom + HintPlace.Top - IconSize) / 2));
            PaintSign(box, quads, LoadingPlace, "board", "Loading", "number");
            return quads;
        });
    }

    private void PaintSign(PaintBox box, QuadList into, Area place, string surface, string text, string style)
    {
        int width = Pixels(place.Width), height = Pixels(place.Height);
        box.Surfaces.Get(box.Look.Surface(surface), width, height, _scale).Write(into, Pixels(place.Left), Pixels(place.Bottom), width);
        var layout = new TextLayout();
        box.Typesetter.Set(layout, text, box.Look.Text(style), place.Width, TextAlign.Centre);
        box.Texts.Write(layout, new Vector2(place.Left, (place.Bottom + place.Top + layout.Height) / 2) * _scale, _scale, into);
    }

    private int Pixels(float units) => (int)MathF.Round(units * _scale);
}
