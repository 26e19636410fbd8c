using Engine.Loop;
using Talvik.Common.Maths;
using Talvik.Common.Streams;

namespace Talvik.Time;

/// <summary>
/// Slows the game down for some real seconds, so that players can take something in. A new one takes the place of the last.
/// </summary>
public sealed class SlowMoment(TimeService timeService)
{
    private CancellationTokenSource? _running;

    /// <param name="pace">Factor on the game's speed meanwhile.</param>
    public async Task Play(float pace, float seconds)
    {
        End();
        var token = ThreadingUtils.Restart(ref _running);
        timeService.TimeScaleFactor.AddFactor(this, new MultipleSourceFactor.FactorData(this, pace));
        double end = timeService.PlayedSeconds + seconds;
        await Wait.Until(() => timeService.PlayedSeconds >= end, token);
        End();
    }

    public void End()
    {
        if (_running == null) return;
        ThreadingUtils.Stop(ref _running);
        timeService.TimeScaleFactor.RemoveFactor(this, this);
    }
}
