using Engine.Content;

namespace Talvik.Shop;

// STAND-IN: an offer of the shop
public sealed class ShopItem : Asset
{
    public new string? Name;
    public string? Category;
    public string? BadgeText;
}
