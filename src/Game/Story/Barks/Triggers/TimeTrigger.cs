using Engine.Content;
using R3;

namespace Talvik.Barks;

/// <summary>Fires again and again by the game's clock.</summary>
public sealed class TimeTrigger : BaseTrigger
{
    /// <summary>Seconds before the first firing and between two.</summary>
    [Authored(Min = 0.1)] private float _timeout = 10;

    protected override Observable<Unit> InternalObserveTrigger() => Observable.Interval(TimeSpan.FromSeconds(_timeout));
}
