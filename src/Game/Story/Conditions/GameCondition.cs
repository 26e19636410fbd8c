using R3;
using Talvik.Common.Services;
using Talvik.Inventory;

namespace Talvik.Conditions;

/// <summary>A condition authored inside an asset. It finds its services when it is observed, and holds nothing to release.</summary>
public abstract class GameCondition : IGameCondition
{
    public abstract Observable<bool> ObserveConditionsMet();

    public void Dispose() => GC.SuppressFinalize(this);

    protected static T Service<T>() where T : class => InjectionUtils.GetContainer().Resolve<T>();

    protected static Observable<bool> ObserveOwned(InventoryItemQuantity wanted) => wanted.Item == null
        ? Observable.Return(wanted.Quantity <= 0)
        : Service<InventoryService>().ObserveItemQuantity(wanted.Item).Select(owned => owned >= wanted.Quantity);
}
