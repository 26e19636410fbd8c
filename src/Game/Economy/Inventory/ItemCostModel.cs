using Engine.Ui;
using Talvik.Rewards;

namespace Talvik.Inventory;

/// <summary>A price, and how much of it the player has.</summary>
public sealed class ItemCostModel
{
    public string ItemName = "";
    public RewardIconType IconType;
    public Sprite? Icon;
    public int Required;
    public int Owned;

    /// <summary>Without it the price always shows what the player has, also when nothing is asked.</summary>
    public bool PurchaseableWithHardCurrency = true;

    public ItemCostModel()
    {
    }

    public ItemCostModel(InventoryItemDefinition? item, int required, int owned) =>
        (ItemName, Icon, Required, Owned) = (item?.NameOf(required) ?? "", item?.Icon, required, owned);

    public ItemCostModel(InventoryItemQuantity cost, int owned, bool purchaseableWithHardCurrency = true)
        : this(cost.Item, cost.Quantity, owned) =>
        PurchaseableWithHardCurrency = purchaseableWithHardCurrency;

    public ItemCostModel(ItemQuantity cost, int owned) =>
        ((IconType, Icon), Required, Owned) = (cost.Item.GetRewardIcon(), cost.Quantity, owned);

    public ItemCostModel Clone() => (ItemCostModel)MemberwiseClone();
}
