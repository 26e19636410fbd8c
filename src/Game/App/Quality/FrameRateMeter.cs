using System.Diagnostics;
using Engine.Loop;
using Engine.Streams;
using R3;

namespace Talvik.Quality;

/// <summary>Tells how many pictures a second there have really been.</summary>
internal sealed class FrameRateMeter : IDisposable
{
    private const int UpdateFrequency = 30; // frames

    private readonly GameLoop _loop = GameLoop.Current;
    private readonly Event<int> _currentFPS = new();
    private Stopwatch? _watch;
    private int _frames;

    public Observable<int> Observe => _currentFPS;

    /// <summary>The first frames only start the clock.</summary>
    public void Start()
    {
        if (_watch != null) return;
        _watch = new Stopwatch();
        _loop.On(FramePhase.Streams, Count);
    }

    public void Stop()
    {
        _loop.Off(FramePhase.Streams, Count);
        _watch = null;
    }

    public void Dispose() => Stop();

    private void Count()
    {
        if (++_frames < UpdateFrequency) return;
        double milliseconds = _watch!.Elapsed.TotalMilliseconds;
        if (milliseconds > 0) _currentFPS.Publish((int)Math.Round(1000 * _frames / milliseconds));
        _watch.Restart();
        _frames = 0;
    }
}
