/*
 * Carries what a screen needs to show an item and its count. Each constructor fills only the
 * fields of its kind of content, and the rest keep their defaults.
 */
using Engine.Ui;
using Talvik.Rewards;
using Talvik.Shop;

namespace Talvik.Inventory;

/// <summary>An item and its count, as screens show them.</summary>
public sealed class ItemQuantityModel
{
    /// <summary>Where the picture comes from.</summary>
    public RewardIconType IconType;
    public Sprite? Icon;
    public string? Name;
    public int Quantity;

    /// <summary>Shown in place of icon and name.</summary>
    public ShopCharacterTokensModel? CharacterTokensModel;
    public Action? OnClicked;

    public ItemQuantityModel()
    {
    }

    /// <summary>
    /// The quantity goes into the name too, so changing Quantity later leaves Name as it was.
    /// </summary>
    public ItemQuantityModel(Item item, int quantity, RewardIconAssets iconAssets)
    {
        (IconType, Icon) = item.GetRewardIcon();
        (Name, Quantity) = (item.GetName(iconAssets, quantity), quantity);
    }

    public ItemQuantityModel(InventoryItemDefinition item, int quantity) =>
        (Icon, Name, Quantity) = (item.Icon, item.NameOf(quantity), quantity);

    /// <summary>
    /// Icon and Name stay null here, since the tokens model is shown instead.
    /// </summary>
    public ItemQuantityModel(ShopCharacterTokensModel tokens, int quantity) => (CharacterTokensModel, Quantity) = (tokens, quantity);

    public ItemQuantityModel(InventoryItemQuantity items) : this(items.Item!, items.Quantity)
    {
    }
}
