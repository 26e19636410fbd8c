using Talvik.Inventory;
using Talvik.Rewards;

namespace Talvik.Shop;

/// <summary>The receipt that asks before an offer is bought.</summary>
public sealed class PurchaseConfirmationModel : OfferModel
{
    public Action? OnDismiss;

    /// <param name="owned">How much the player holds of the item that the offer costs.</param>
    public PurchaseConfirmationModel(ShopItem offer, int owned, RewardIconAssets iconAssets, string? localisedCost)
        : base(offer, owned, localisedCost) =>
        Contents = offer.Contents.ConvertAll(content => new ItemQuantityModel(content.Item, content.Quantity, iconAssets));
}
