using Engine.Content;
using Engine.Streams;
using R3;
using Talvik.RemoteConfig;

namespace Talvik.Shop;

/// <summary>All offers of the shop. Their names, categories and ribbons follow what the backend changes.</summary>
public sealed class ShopDefinition : Asset, IDisposable
{
    /// <summary>In the order of the shelves.</summary>
    public ShopItem[] Items = [];

    private readonly CurrentValue<List<ShopItem>> _resolvedItems = new([]);
    private readonly CompositeDisposable _disposables = [];

    /// <summary>The offers at once, and again whenever the backend has changed them.</summary>
    public Observable<List<ShopItem>> ObserveShopItems() => _resolvedItems;

    /// <summary>A copy to work with: remote values never reach the authored offers.</summary>
    public ShopDefinition Instantiate(IRemoteConfigProvider remoteConfigProvider)
    {
        var copy = new ShopDefinition { Items = Array.ConvertAll(Items, static offer => offer.Clone()) };
        copy._resolvedItems.Value = [.. copy.Items];
        copy._disposables.Add(remoteConfigProvider.ObserveConfig.Subscribe(copy.Apply));
        return copy;
    }

    public ShopItem? FindOffer(string id) => Array.Find(Items, offer => offer.Id == id);

    public void Dispose() => _disposables.Dispose();

    private void Apply(DataCard? card)
    {
        if (card?.ShopItems == null) return;

        foreach (var (id, changes) in card.ShopItems)
            if (FindOffer(id) is { } offer) changes.Apply(offer);
        _resolvedItems.Value = [.. Items];
    }
}
