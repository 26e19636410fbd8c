using System.ComponentModel;
using System.Diagnostics;
using Engine.Desktop;
using Engine.Desktop.Drawing;
using Engine.Desktop.Input;
using Engine.Desktop.Sound;
using Engine.Diagnostics;
using Engine.Figures;
using Engine.Input;
using Engine.Rendering;
using Engine.Ui;
using Talvik.Host;

namespace Talvik;

/// <summary>Joins the window and the game, and runs the loop.</summary>
internal sealed class DesktopGame : IDisposable
{
    private readonly Options _options;
    private readonly GameWindow _window;
    private readonly GameContent _content;
    private readonly GameHost _game;
    private readonly SoundOutput _sound;
    private readonly GameInputSink _input;
    private readonly DrawList _picture = new();
    private readonly Stopwatch _clock = Stopwatch.StartNew();
    private TimeSpan _last;

    public DesktopGame(Options options)
    {
        _options = options;
        var folders = GameFolders.Default;
        if (options.User != null) folders = folders with { User = options.User };
        _window = new GameWindow(new WindowOptions("Talvik", options.Width, options.Height, options.Quality));
        _content = GameContent.Load(folders.Content, Path.Combine(folders.Cache, "sounds"));
        _game = new GameHost(_content, new HostOptions { Folders = folders, Figures = _window.Quality == Quality.Plain ? FigureProfile.Plain : FigureProfile.Fine });
        _sound = new SoundOutput(_game.Mixer.Fill);
        _game.IsHeard = _sound.IsAudible;
        _input = new GameInputSink(GameInput.Current.Feed);
        _game.Program.OpenPage = ShowPage;
    }

    public void Run()
    {
        var opening = _game.Open($"scenes/{_options.Scene ?? "yard"}");
        while (!opening.IsCompleted) Frame();
        opening.GetAwaiter().GetResult();
        if (_options.IsSteered) new Steering(_window, _game, _picture, Frame).Run();
        else while (_window.IsOpen) Frame();
    }

    public void Dispose()
    {
        _sound.Dispose();
        _game.Dispose();
        _content.Dispose();
        _window.Dispose();
    }

    private static void ShowPage(Uri page)
    {
        try
        {
            Process.Start(new ProcessStartInfo(page.AbsoluteUri) { UseShellExecute = true })?.Dispose();
        }
        catch (Win32Exception)
        {
            Log.Warning($"No program here shows {page}.");
        }
    }

    private void Frame()
    {
        _window.ReadInput(_input);
        if (_game.Program.HasFocus.Value != _window.HasFocus) _game.Program.HasFocus.Value = _window.HasFocus;
        _window.FrameRate = _game.Program.FrameRate;
        GameScreen.Size = new Vector2(_window.Width, _window.Height);
        var now = _clock.Elapsed;
        _game.Step((float)(now - _last).TotalSeconds);
        _last = now;
        _game.Draw(_picture);
        _window.Show(_picture);
    }
}
