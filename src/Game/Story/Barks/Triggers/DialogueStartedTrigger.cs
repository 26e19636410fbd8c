using R3;
using Engine.Content;
using Talvik.Entities;
using Talvik.Common.Streams;

namespace Talvik.Barks;

/// <summary>A dialogue begins, or runs already.</summary>
public sealed class DialogueStartedTrigger : BaseTrigger
{
    protected override Observable<Unit> InternalObserveTrigger() =>
        Resolve<DialogueService>().ObserveDialogueActive().DistinctUntilChanged().Where(static active => active).AsUnitObservable();
}
