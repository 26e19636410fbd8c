using Engine.Desktop;
using Engine.Desktop.Drawing;
using Engine.Figures;
using Engine.Loop;
using Engine.Objects;
using Engine.Rendering;
using Engine.Scenes;
using Engine.Ui;
using Talvik.Files;
using Talvik.Host;

namespace Preview.Pictures;

/// <summary>Runs the game behind a hidden window and saves what it shows, each pixel the mean of several.</summary>
internal sealed class Studio : IDisposable
{
    private const string TitlePicture = "content/title.png";
    private const int Samples = 4;
    private const float FrameTime = 1 / 60f;

    /// <summary>The folder of somebody who has never played.</summary>
    private readonly string _newPlayer = Directory.CreateTempSubdirectory("talvik-").FullName;

    private readonly GameWindow _window = new(new WindowOptions("Preview", IsHidden: true, Quality: DrawingQuality.Fine));
    private readonly GameContent _content;
    private readonly GameHost _game;
    private readonly DrawList _picture = new();

    /// <param name="size">Of the screen, in pixels.</param>
    public Studio(Vector2 size)
    {
        var folders = GameFolders.Default with { Content = "content", User = _newPlayer };
        _content = GameContent.Load(folders.Content, paintAtOnce: true);
        _game = new GameHost(_content, new GameLoop(start: null), new HostOptions { Folders = folders, Figures = FigureProfile.Fine });
        GameScreen.Size = size;
        var loading = _game.LoadSave();
        while (!loading.IsCompleted) _game.Step(FrameTime);
    }

    /// <summary>A whole scene after some seconds of its life.</summary>
    public void SaveScene(string name, string file, float seconds, KeyPress[] keys)
    {
        if (File.Exists(TitlePicture)) _game.Backdrop = new Backdrop(PictureFile.Read(TitlePicture));
        Open(name);
        float time = 0;
        Play(ref time, seconds, keys);
        Save(file);
    }

    /// <summary>What happens in a scene, as a sheet of twelve pictures.</summary>
    /// <param name="isClose">Shows only the middle.</param>
    public void SaveFilm(string name, string file, float from, float step, bool isClose, KeyPress[] keys)
    {
        const int Columns = 3, Rows = 4;
        Open(name);
        int size = isClose ? 2 : 1, width = (int)GameScreen.Width / size, height = (int)GameScreen.Height / size;
        var sheet = new Snapshot(width * Columns, height * Rows, new byte[width * Columns * height * Rows * 4]);
        float time = 0;
        for (int i = 0; i < Columns * Rows; i++)
        {
            Play(ref time, from + i * step, keys);
            var picture = Take();
            var (left, top) = ((picture.Width - width) / 2, (picture.Height - height) / 4); // fights stand above the middle
            for (int y = 0; y < height; y++)
                picture.Pixels.AsSpan(((top + y) * picture.Width + left) * 4, width * 4)
                    .CopyTo(sheet.Pixels.AsSpan(((i / Columns * height + y) * Columns + i % Columns) * width * 4));
        }
        sheet.Save(file);
    }

    /// <summary>A screen or widget by itself, as it is written.</summary>
    public void SaveTemplate(string name, string file)
    {
        _game.Loop.Scenes.Create("preview", _game.Container.CreateChild());
        var screen = _content.Assets.Get<Engine.Content.Template>(name).Root.Copy();
        _game.Step(0);
        screen.Active = true; // most screens hide themselves when there is nothing to show
        Save(file);
    }

    /// <summary>A figure or prop on the podium of the menus, as large as fits.</summary>
    public void SaveFigure(string name, string file, string state)
    {
        var scene = Open("scenes/tests/figure");
        var model = scene.Find<Model>()!;
        model.Figure = name;
        var figure = Ready(model);
        model.Object.Get<Animator>()!.States.Play(state);
        for (int i = 0; i < 20; i++) _game.Step(FrameTime);

        var rig = scene.Find<Engine.Cameras.VirtualCamera>()!;
        float height = figure.High.Y - figure.Low.Y,
            width = 2 * MathF.Max(MathF.Max(-figure.Low.X, figure.High.X), MathF.Max(-figure.Low.Z, figure.High.Z));
        float reach = MathF.Max(height * 1.25f, width * 1.05f / (GameScreen.Width / GameScreen.Height)) / 2;
        rig.Offset = new Vector3(0, figure.Low.Y + height * 0.49f, 0);
        rig.Distance = reach / CameraView.HalfHeightOf(rig.FieldOfView);
        Save(file);
    }

    public void Dispose()
    {
        LocalFileHandler.FinishWriting();
        _game.Dispose();
        Directory.Delete(_newPlayer, recursive: true);
        _content.Dispose();
        _window.Dispose();
    }

    private Scene Open(string name)
    {
        var opening = _game.Open(name);
        while (!opening.IsCompleted) _game.Step(FrameTime);
        var scene = opening.GetAwaiter().GetResult();
        foreach (var model in _game.Loop.Scenes.FindAll<Model>()) Ready(model);
        return scene;
    }

    private void Play(ref float time, float until, KeyPress[] keys)
    {
        for (; time < until; time += FrameTime)
        {
            foreach (var key in keys) key.Press(time, FrameTime);
            _game.Step(FrameTime);
        }
    }

    private static PackedFigure Ready(Model model)
    {
        while (model.Picture?.Figure.Name != model.Figure)
        {
            model.Ready.Wait();
            Engine.Loop.GameLoop.Current.Step(0);
        }
        return model.Picture.Figure;
    }

    /// <summary>What stands still is painted at its true size when it is drawn for the second time.</summary>
    private void Save(string file)
    {
        for (int i = 0; i < 2; i++)
        {
            _game.Step(FrameTime);
            _game.Draw(_picture);
        }
        _game.Step(FrameTime);
        Take().Save(file);
        Console.WriteLine($"{file}: {_picture.Corners.Length / 6} quads in {_picture.Batches.Length} calls");
    }

    private Snapshot Take()
    {
        _game.Draw(_picture);
        foreach (var figure in _game.Container.Resolve<Stage>().Figures) _window.Renderer.Prepare(figure.Figure);
        _window.Renderer.PrepareAll();
        return _window.Capture(_picture, (int)GameScreen.Width, (int)GameScreen.Height, Samples);
    }
}
