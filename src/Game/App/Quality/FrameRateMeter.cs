/*
 * Counts frames in the loop's Streams phase and publishes a rate after every 30, from the real
 * time they took. Start and Stop add and remove the counting callback.
 */
using Engine.Loop;
using Engine.Streams;
using R3;

namespace Talvik.Quality;

/// <summary>Measures the real frame rate.</summary>
internal sealed class FrameRateMeter : IDisposable
{
    private const int UpdateFrequency = 30; // frames

    private readonly GameLoop _loop = GameLoop.Current;
    private readonly Event<int> _currentFPS = new();
    private bool _isCounting;
    private double? _since;
    private int _frames;

    public Observable<int> Observe => _currentFPS;

    /// <summary>The first frames only start the clock.</summary>
    public void Start()
    {
        if (_isCounting) return;
        _isCounting = true;
        _loop.On(FramePhase.Streams, Count);
    }

    public void Stop()
    {
        _loop.Off(FramePhase.Streams, Count);
        _isCounting = false;
        _since = null;
    }

    public void Dispose() => Stop();

    private void Count()
    {
        if (++_frames < UpdateFrequency) return;
        double now = _loop.Clock.RealSeconds;
        // While _since is null the comparison is false, so the first full count publishes nothing.
        // Later, 30 frames in 0.5 seconds give 60.
        if (now > _since) _currentFPS.Publish((int)Math.Round(_frames / (now - _since.Value)));
        _since = now;
        _frames = 0;
    }
}
