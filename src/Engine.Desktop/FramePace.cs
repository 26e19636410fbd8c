using System.Diagnostics;

namespace Engine.Desktop;

/// <summary>Says how long the next frame has to wait, so that there are no more of them a second than wanted.</summary>
internal sealed class FramePace
{
    /// <summary>
    /// A frame that is hardly early begins at once: the screen itself keeps the pace then, and waiting for both would skip pictures.
    /// </summary>
    private const double Tolerance = 0.25;

    private readonly Stopwatch _clock = Stopwatch.StartNew();
    private double _due;

    /// <summary>Asked after each frame.</summary>
    /// <returns>When the next one may begin, by this clock.</returns>
    public double Next(int framesPerSecond)
    {
        double period = 1.0 / framesPerSecond, now = Now;
        double begin = _due - now > period * Tolerance ? _due : now;
        _due = begin + period;
        return begin;
    }

    public double Now => _clock.Elapsed.TotalSeconds;
}
