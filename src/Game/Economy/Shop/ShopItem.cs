using Engine.Content;
using Engine.Ui;
using Talvik.Inventory;

namespace Talvik.Shop;

/// <summary>An offer of the shop.</summary>
public sealed class ShopItem
{
    public string Name = "";

    /// <summary>By which settings from outside and the store know it.</summary>
    [Authored(Required = true)] public string Id = "";

    /// <summary>The shelf that it is listed under.</summary>
    public string Category = "";
    public Sprite? Image;

    /// <summary>All that the buyer gets.</summary>
    public List<ItemQuantity> Contents = [];

    /// <summary>On a ribbon, if there is any.</summary>
    public string BadgeText = "";

    /// <summary>Is paid with real money.</summary>
    public bool IAPPurchase;

    /// <summary>The store's own name for it.</summary>
    public string GooglePlayId = "";

    /// <summary>Without an item it is free.</summary>
    public InventoryItemQuantity ItemCost;

    /// <summary>The item that it is paid with; none if it is free or sold by the store.</summary>
    public InventoryItemDefinition? CostItem => IAPPurchase ? null : ItemCost.Item;

    public ShopItem Clone() => (ShopItem)MemberwiseClone();
}
