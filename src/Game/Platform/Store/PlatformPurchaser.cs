using Engine.Streams;
using R3;

namespace Talvik.Store;

/// <summary>The game's connection to the platform's store.</summary>
public sealed class PlatformPurchaser
{
    private readonly CurrentValue<IStoreController?> _storeController = new(null);
    private readonly Event<string> _purchasedItem = new();

    public PlatformPurchaser(IStoreController store) => store.Connect(() => _storeController.Value = store, _purchasedItem.Publish);

    /// <summary>The id of each product whose purchase the store has completed.</summary>
    public Observable<string> PurchasedItem => _purchasedItem;

    /// <summary>Tells once, as soon as the store is ready.</summary>
    public Observable<IStoreController> StoreController => _storeController.WhereNotNull().Take(1);

    /// <summary>None until the store is ready.</summary>
    public IStoreController? StoreControllerValue => _storeController.Value;
}
