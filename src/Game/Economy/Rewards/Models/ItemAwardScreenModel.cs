/*
 * Reads the reward's icon, quantity and texts once, at construction, so the screen needs no
 * further lookup.
 */
using Engine.Ui;
using Talvik.Inventory;

namespace Talvik.Rewards;

/// <summary>One reward by itself.</summary>
public sealed class ItemAwardScreenModel(ItemQuantity reward) : RewardScreenModel
{
    public RewardIconType Type = reward.Item.GetRewardIcon().Type;
    public Sprite? Icon = reward.Item.GetRewardIcon().Icon;
    public int Quantity = reward.Quantity;
    /// <summary>
    /// Empty when the reward holds no inventory item.
    /// </summary>
    public string Name = reward.Item.InventoryItem?.NameOf(reward.Quantity) ?? "";

    /// <summary>What the item is good for.</summary>
    public string Use = reward.Item.InventoryItem?.Use ?? "";
}
