using Engine.Content;
using Engine.Ui;
using Talvik.Inventory;

namespace Talvik.Shop;

/// <summary>An offer of the shop.</summary>
public sealed class ShopItem
{
    public string Name = "";

    /// <summary>Identifies the offer in the remote configuration and the store.</summary>
    [Authored(Required = true)] public string Id = "";

    /// <summary>The heading under which the shop lists the offer.</summary>
    public string Category = "";
    public Sprite? Image;

    /// <summary>All that the buyer gets.</summary>
    public List<ItemQuantity> Contents = [];

    /// <summary>Text of the offer's ribbon; empty for no ribbon.</summary>
    public string BadgeText = "";

    /// <summary>Whether the offer is paid with real money.</summary>
    public bool IAPPurchase;

    /// <summary>The offer's product id in the store.</summary>
    public string GooglePlayId = "";

    /// <summary>The price. Without an item the offer is free.</summary>
    public InventoryItemQuantity ItemCost;

    /// <summary>The item that it is paid with; none if it is free or sold by the store.</summary>
    public InventoryItemDefinition? CostItem => IAPPurchase ? null : ItemCost.Item;

    public ShopItem Clone() => (ShopItem)MemberwiseClone();
}
