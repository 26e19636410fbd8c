using R3;
using Engine.Content;
using Talvik.Entities;
using Talvik.Common.Streams;

namespace Talvik.Barks;

/// <summary>A chest is opened.</summary>
public sealed class ChestOpenedTrigger : BaseTrigger
{
    protected override Observable<Unit> InternalObserveTrigger() => Resolve<ChestService>().ObserveChestOpened().AsUnitObservable();
}
