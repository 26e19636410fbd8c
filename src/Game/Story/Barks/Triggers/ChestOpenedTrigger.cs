/*
 * Passes on each opening that the chest service reports, without saying which chest.
 */
using R3;
using Talvik.Chests;

namespace Talvik.Barks;

/// <summary>A chest is opened.</summary>
public sealed class ChestOpenedTrigger : BaseTrigger
{
    protected override Observable<Unit> InternalObserveTrigger() => Resolve<ChestService>().ObserveChestOpened.AsUnitObservable();
}
