using Engine.Ui;
using Talvik.Inventory;
using Talvik.Rewards;
using Talvik.Roster;

namespace Talvik.Shop;

/// <summary>An offer on its shelf.</summary>
public sealed class ShopItemModel : OfferModel
{
    public Sprite? Image;
    public string BadgeText;

    /// <param name="owned">How much the player holds of the item that the offer costs.</param>
    public ShopItemModel(ShopItem offer, int owned, RewardIconAssets iconAssets,
        IReadOnlyDictionary<CharacterConfig, CharacterState> characterStates, string? localisedCost) : base(offer, owned, localisedCost)
    {
        (Image, BadgeText) = (offer.Image, offer.BadgeText);
        Contents = offer.Contents.ConvertAll(content => content.Item is { Type: ItemType.CharacterToken, Character: { } hero }
            ? new ItemQuantityModel(TokensOf(hero, characterStates.GetValueOrDefault(hero)), content.Quantity)
            : new ItemQuantityModel(content.Item, content.Quantity, iconAssets));
    }

    /// <summary>The shop shows whom it sells, also a hero who is not found yet.</summary>
    private static ShopCharacterTokensModel TokensOf(CharacterConfig hero, CharacterState state) =>
        new() { PanelModel = new CharacterPanelModel(hero, state.Unlocked ? state : CharacterState.DefaultUnlocked, canUpgrade: false) };
}
