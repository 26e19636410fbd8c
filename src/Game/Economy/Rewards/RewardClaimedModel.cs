/*
 * Turns claimed rewards into item models and one line of text, both built once at construction, so
 * later changes to the list don't show.
 */
using Talvik.Inventory;

namespace Talvik.Rewards;

/// <summary>What the player has just claimed.</summary>
public sealed class RewardClaimedModel(List<InventoryItemQuantity> rewards)
{
    public List<ItemQuantityModel> Items = rewards.ConvertAll(static reward => new ItemQuantityModel(reward));
    /// <summary>
    /// Entries keep the list's order, and an empty list gives an empty text.
    /// </summary>
    public string ItemsText =
        string.Join(", ", rewards.Select(static reward => $"{reward.Item!.NameOf(reward.Quantity)} x{reward.Quantity}"));
}
