using Engine.Desktop.Drawing;
using Engine.Desktop.Input;
using Engine.Diagnostics;
using Engine.Rendering;
using Raylib_cs;

namespace Engine.Desktop;

/// <summary>The window of the game. Everything here belongs to the thread that opened it.</summary>
public sealed class GameWindow : IDisposable
{
    private readonly VirtualScreen? _virtualScreen = VirtualScreen.StartIfNeeded();
    private readonly WindowTarget _target = new();
    private readonly InputReader _input;
    private readonly FramePace _pace = new();
    private readonly AwakeScreen _awake;

    public GameWindow(WindowOptions options)
    {
        _awake = new AwakeScreen(options.Title);
        Raylib.SetTraceLogLevel(TraceLogLevel.Warning);
        bool smooth = (options.Quality ?? DrawingQuality.Likely).Smooth;
        Open(options, smooth);
        Quality = options.Quality ?? (GraphicsCard.IsMissing ? DrawingQuality.Plain : DrawingQuality.Fine);
        if (smooth && !Quality.Smooth) // the guess was wrong, and smoothing would halve the speed
        {
            Raylib.CloseWindow();
            Open(options, smooth: false);
        }
        Log.Info($"Drawn by {GraphicsCard.Name}.");
        _input = new InputReader();
        Renderer = new Renderer(Quality);
        _target.Measure();
    }

    public DrawingQuality Quality { get; }
    public Renderer Renderer { get; }

    /// <summary>Real pixels, also on a display of high density.</summary>
    public int Width => _target.Width;
    public int Height => _target.Height;

    public bool IsOpen => !_input.CloseRequested;
    public bool HasFocus => Raylib.IsWindowFocused();
    public bool IsMinimised => Raylib.IsWindowMinimized();

    /// <summary>At most so many frames a second. Without it only the screen sets the pace.</summary>
    public int? FrameRate { get; set; }

    /// <summary>The screen stays bright though nobody touches the mouse.</summary>
    public bool KeepsScreenAwake { get => _awake.IsWanted; set => _awake.IsWanted = value; }

    /// <summary>
    /// Hands over what the player did since the last call; without a listener it is forgotten. The size of the window changes only here.
    /// </summary>
    public void ReadInput(IInputSink? sink = null)
    {
        _input.Collect();
        _target.Measure();
        if (sink == null) _input.Forget();
        else _input.HandOver(sink, _target.Height);
    }

    /// <param name="file">A square picture.</param>
    public void SetIcon(string file)
    {
        var image = PictureFile.Open(file);
        Raylib.ImageFormat(ref image, PixelFormat.UncompressedR8G8B8A8);
        if (Raylib.IsImageValid(image)) Raylib.SetWindowIcon(image);
        Raylib.UnloadImage(image);
    }

    /// <summary>Draws a frame and shows it, in step with the screen.</summary>
    public void Show(DrawList frame)
    {
        Draw(frame);
        Raylib.SwapScreenBuffer();
        _input.CollectBetween();
        Renderer.GetReady(_target);
        if (FrameRate is { } most) WaitUntil(_pace.Next(most));
    }

    /// <summary>
    /// One more step towards drawing the world, such as a shader, for a loading screen that has a moment. Each picture that is shown takes
    /// one too, save the last and longest. False if there is none to take now.
    /// </summary>
    public bool GetReady() => Renderer.GetReady(_target) || Renderer.MakeRoom();

    /// <summary>Shows the last frame once more, with as little work as possible.</summary>
    internal void ShowAgain(DrawList frame)
    {
        Renderer.DrawAgain(frame, _target);
        Raylib.SwapScreenBuffer();
    }

    /// <summary>Draws a frame and keeps it instead of showing it.</summary>
    public unsafe Snapshot Capture(DrawList frame)
    {
        Draw(frame);
        byte* pixels = Rlgl.ReadScreenPixels(Width, Height);
        var snapshot = new Snapshot(Width, Height, new Span<byte>(pixels, Width * Height * 4).ToArray());
        Raylib.MemFree(pixels);
        return snapshot;
    }

    /// <summary>Draws a picture of any size, each pixel the mean of several.</summary>
    public Snapshot Capture(DrawList frame, int width, int height, int samples)
    {
        using var target = new PictureTarget(width, height, samples);
        Renderer.Draw(frame, target);
        return target.Read();
    }

    /// <param name="save">Called when Windows ends the player's session, which leaves no time for another frame.</param>
    public static void OnSessionEnd(Action save) => WindowsMessages.SessionEnding = save;

    /// <summary>The player is asked something first, after a request to close it.</summary>
    public void StayOpen() => _input.CloseRequested = false;

    public static void CopyText(string text) => Raylib.SetClipboardText(text);

    public void Dispose()
    {
        _awake.Dispose();
        Raylib.CloseWindow();
        _virtualScreen?.Dispose();
    }

    private static void Open(WindowOptions options, bool smooth)
    {
        // Always running: else the library would wait in each poll until somebody brings a minimised window back.
        var flags = ConfigFlags.ResizableWindow | ConfigFlags.HighDpiWindow | ConfigFlags.VSyncHint | ConfigFlags.AlwaysRunWindow;
        if (smooth) flags |= ConfigFlags.Msaa4xHint;
        if (options.IsHidden) flags |= ConfigFlags.HiddenWindow;
        Raylib.SetConfigFlags(flags);
        WindowOpener.Open(options.Width, options.Height, options.Title);
        Raylib.SetWindowMinSize(WindowOptions.LeastWidth, WindowOptions.LeastHeight);
        Raylib.SetExitKey(KeyboardKey.Null); // Escape belongs to the game
    }

    private void WaitUntil(double begin)
    {
        const double LongestNap = 0.004; // a quick click must not fall into it
        for (double left; (left = begin - _pace.Now) > 0;)
        {
            Raylib.WaitTime(Math.Min(left, LongestNap));
            _input.CollectBetween();
        }
    }

    private void Draw(DrawList frame)
    {
        _target.Measure();
        Renderer.Draw(frame, _target);
        _input.CollectBetween();
    }
}
