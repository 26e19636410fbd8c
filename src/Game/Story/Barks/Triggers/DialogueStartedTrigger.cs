/*
 * Fires when the dialogue service's active flag turns true.
 */
using R3;
using Talvik.Dialogue;

namespace Talvik.Barks;

/// <summary>A dialogue begins, or runs already.</summary>
public sealed class DialogueStartedTrigger : BaseTrigger
{
    /// <summary>
    /// Repeated values are dropped first, so the flag must fall before it fires again.
    /// </summary>
    protected override Observable<Unit> InternalObserveTrigger() =>
        Resolve<DialogueService>().ObserveDialogueActive().DistinctUntilChanged().Where(static active => active).AsUnitObservable();
}
