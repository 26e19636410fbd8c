/*
 * Holds new texts for one ShopItem as nullable strings, three of which are tied by attribute to
 * remote names.
 */
using Talvik.RemoteConfig;

namespace Talvik.Shop;

/// <summary>Changed texts of an offer.</summary>
public sealed class ShopItemRemoteConfig : AbstractRemoteConfig<ShopItemRemoteConfig, ShopItem>
{
    public string? Id;
    [RemoteConfigValue("Name")] public string? Name;
    [RemoteConfigValue("Category")] public string? Category;
    [RemoteConfigValue("BadgeText")] public string? BadgeText;
}
