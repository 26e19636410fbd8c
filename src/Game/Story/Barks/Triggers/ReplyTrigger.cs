using Engine.Content;
using R3;

namespace Talvik.Barks;

/// <summary>Somebody has said another bark.</summary>
public sealed class ReplyTrigger : BaseTrigger
{
    [Authored(Required = true)] private BarkDefinition _replyTo = null!;

    /// <summary>Seconds between that bark and the firing.</summary>
    [Authored(Min = 0)] private float _waitTime;

    protected override Observable<Unit> InternalObserveTrigger() =>
        Resolve<BarkService>().ObserveBarkedBark().Where(bark => bark == _replyTo)
            .Delay(TimeSpan.FromSeconds(_waitTime)).AsUnitObservable();
}
