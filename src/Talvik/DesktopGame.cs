using System.ComponentModel;
using System.Diagnostics;
using System.Runtime.InteropServices;
using Engine.Desktop;
using Engine.Desktop.Input;
using Engine.Diagnostics;
using Engine.Input;
using Engine.Loop;
using Engine.Rendering;
using Engine.Ui;
using R3;
using Talvik.Encounters;
using Talvik.Host;
using Talvik.Run;
using Talvik.Saves;
using Talvik.Scenes;
using Talvik.Time;

namespace Talvik;

/// <summary>Joins the window and the game, and runs the loop.</summary>
internal sealed class DesktopGame : IDisposable
{
    /// <summary>The game stands still while nobody can see it. So often it looks whether that is over, or whether it has to end.</summary>
    private static readonly TimeSpan WhileMinimised = TimeSpan.FromSeconds(0.05);

    private readonly Options _options;
    private readonly GameWindow _window;
    private readonly LoadedGame _loaded;
    private readonly GameHost _game;
    private readonly GameInputSink _input;
    private readonly DungeonService _runs;
    private readonly PauseService _pause;
    private readonly DrawList _picture = new();

    /// <summary>
    /// Never disposed of: on Windows that would wait for a request under way, which itself waits until the game has saved and ended.
    /// </summary>
    private readonly PosixSignalRegistration[] _requestsToEnd;

    private DesktopGame(Options options, GameWindow window, LoadedGame loaded)
    {
        (_options, _window, _loaded, _game) = (options, window, loaded, loaded.Game);
        _game.Loop.MoveHere();
        _input = new GameInputSink(GameInput.Current.Feed);
        (_runs, _pause) = (_game.Container.Resolve<DungeonService>(), _game.Container.Resolve<PauseService>());
        _game.Program.OpenPage = ShowPage;
        _game.Program.CopyText = GameWindow.CopyText;
        GameWindow.OnSessionEnd(_game.Container.Resolve<SaveService>().Finish);
        _requestsToEnd = [QuitOn(PosixSignal.SIGTERM), QuitOn(PosixSignal.SIGINT), QuitOn(PosixSignal.SIGHUP)];
    }

    /// <summary>Opens the window, shows the title as soon as that is possible, and plays until the player has had enough.</summary>
    public static void Play(Options options)
    {
        NativeHeap.GiveBackLargeBlocks();
        string content = options.Folders.Content;
        var picture = TitleScreen.ReadPicture(content);
        var loader = new GameLoader(options);
        using var window = new GameWindow(new WindowOptions("Talvik", options.Width, options.Height, options.Quality));
        var title = new TitleScreen(window, picture, content, options.IsForNewPlayer);
        if (options.IsSteered) Console.WriteLine("title");
        StartGarbage.Leave(StartGarbage.UntilRest);
        _ = Task.Run(SaveService.WarmUp);

        var loading = loader.Load(window.Quality, new Vector2(window.Width, window.Height), title);
        window.SetIcon(Path.Combine(content, "icon.png"));
        title.ShowDuring(loading);
        if (!window.IsOpen) return;
        using var game = new DesktopGame(options, window, loading.GetAwaiter().GetResult());
        game.Run();
    }

    public void Dispose() => _loaded.Dispose();

    private void Run()
    {
        if (_options.Scene != null) LetPlayerBegin();
        else _game.Container.Resolve<SceneLoaderService>().Revealed.Take(1).Subscribe(_ => LetPlayerBegin());
        if (_options.IsSteered) new Steering(_window, _game, _picture, Frame, _game.Step, IsOver) { LineCame = _loaded.GoOn }.Run();
        else while (!IsOver()) Frame();
    }

    /// <summary>
    /// Closing the window in the middle of a run may bring up a question first, which nobody would see in one that is minimised.
    /// </summary>
    private bool IsOver()
    {
        if (_window.IsOpen || _game.Program.IsQuitting) return _game.Program.IsQuitting;
        bool closes = _window.IsMinimised || _pause.Close();
        if (!closes) _window.StayOpen();
        return closes;
    }

    /// <summary>
    /// A request of the system, such as a closed terminal, ends the game as the close button does, with a save. A steered game waits for
    /// its input instead.
    /// </summary>
    private PosixSignalRegistration QuitOn(PosixSignal signal) => PosixSignalRegistration.Create(signal, request =>
    {
        request.Cancel = !_options.IsSteered && !_game.Program.IsQuitting;
        _game.Program.Quit();
        bool endsAfterThis = OperatingSystem.IsWindows() && signal != PosixSignal.SIGINT;
        if (endsAfterThis && request.Cancel) Thread.Sleep(Timeout.Infinite); // the game is quicker
    });

    /// <summary>What the first place did not need is made from now on.</summary>
    private void LetPlayerBegin()
    {
        if (_options.IsSteered) Console.WriteLine("ready");
        StartGarbage.LeaveNoLonger();
        // A loaded room makes the next collection a long one: better in the dark before it than in the middle of its fight.
        _game.Container.Resolve<EncounterService>().EncounterLoadingComplete.Subscribe(static _ => GC.Collect(1));
        _loaded.Content.Sounds.RenderAhead();
        _loaded.Content.Look.Pictures.ReadAhead();
        Task.Run(_loaded.Content.Assets.BuildScenes).Detach();
    }

    private void ShowPage(string page)
    {
        var address = new Uri(new Uri(Path.GetFullPath(_options.Folders.Content) + '/'), page);
        try
        {
            Process.Start(new ProcessStartInfo(address.AbsoluteUri) { UseShellExecute = true })?.Dispose();
        }
        catch (Win32Exception)
        {
            Log.Warning($"No program here shows {address}.");
        }
    }

    private void Frame()
    {
        _window.ReadInput(_input);
        if (_game.Program.HasFocus.Value != _window.HasFocus) _game.Program.HasFocus.Value = _window.HasFocus;
        _window.KeepsScreenAwake = _runs.IsInRun && !_window.IsMinimised; // with auto-play nobody touches the mouse for minutes
        if (_window.IsMinimised)
        {
            Thread.Sleep(WhileMinimised);
            _loaded.GoOn();
            return;
        }
        _window.FrameRate = _game.Program.FrameRate;
        GameScreen.Size = new Vector2(_window.Width, _window.Height);
        _loaded.Step();
        _game.Draw(_picture);
        _window.Show(_picture);
        _input.PictureShown();
    }
}
