using System.Collections.Concurrent;
using Engine.Desktop;
using Engine.Desktop.Drawing;
using Engine.Rendering;

namespace Window.Tests;

/// <summary>A real window. It belongs to one thread, so tests hand their steps over to that.</summary>
public sealed class WindowFixture : IDisposable
{
    public const string Title = "Window tests";

    private const int LoadingFrames = 40;

    private readonly BlockingCollection<Action<GameWindow>> _steps = [];
    private readonly Thread _thread;

    public WindowFixture()
    {
        _thread = new Thread(Run);
        _thread.Start();
    }

    /// <summary>Runs a step on the window's thread and waits for it.</summary>
    public T On<T>(Func<GameWindow, T> step)
    {
        var result = new TaskCompletionSource<T>();
        _steps.Add(window =>
        {
            try
            {
                result.SetResult(step(window));
            }
            catch (Exception exception)
            {
                result.SetException(exception);
            }
        });
        return result.Task.GetAwaiter().GetResult();
    }

    public void Dispose()
    {
        _steps.CompleteAdding();
        _thread.Join();
    }

    private void Run()
    {
        using var window = new GameWindow(new WindowOptions(Title, 640, 360, DrawingQuality.Plain));
        for (int i = 0; i < LoadingFrames; i++) window.Show(new DrawList()); // all shaders are ready afterwards, as in the game
        foreach (var step in _steps.GetConsumingEnumerable()) step(window);
    }
}
