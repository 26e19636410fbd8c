using Talvik.Inventory;

namespace Talvik.Shop;

/// <summary>What both the shelf and the till say about an offer.</summary>
public abstract class OfferModel(ShopItem offer, int owned, string? localisedCost)
{
    public string Name = offer.Name;
    public List<ItemQuantityModel> Contents = [];

    /// <summary>Whether the offer is paid with real money.</summary>
    public bool IAPPurchase = offer.IAPPurchase;

    /// <summary>The store's price text; none if the store does not list the offer.</summary>
    public string? LocalisedCost = localisedCost;

    /// <summary>Asks for nothing if the offer is free or sold by the store.</summary>
    public ItemCostModel ItemCost = offer.CostItem == null ? new() : new(offer.ItemCost, owned);
    public Action? BuyItem;
}
