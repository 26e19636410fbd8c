using Engine.Ui;
using Talvik.Inventory;
using Talvik.Rewards;

namespace Talvik.Chests;

/// <summary>How a chest's loot hangs before the player: one card beside the other, the best first.</summary>
internal static class LootCards
{
    private const int MostPerRow = 6;

    /// <summary>Units from one card's middle to the next one's, and from the upper edge, where the run's buttons are, to the middle of the first row.</summary>
    private const float Column = 172, Row = 214, Top = 204;

    /// <summary>What one wins only once comes before anything rare.</summary>
    public static IEnumerable<ItemQuantity> BestFirst(IEnumerable<ItemQuantity> loot, RewardIconAssets icons) => loot
        .OrderByDescending(static entry => entry.Item.Type is ItemType.Summon or ItemType.PotionRecipe)
        .ThenByDescending(entry => entry.Item.GetRarity(icons)?.Order ?? -1);

    /// <summary>The middle of a card on the screen, in pixels.</summary>
    public static Vector2 Place(int index, int count)
    {
        int rows = (count + MostPerRow - 1) / MostPerRow, perRow = (count + rows - 1) / rows;
        var (row, column) = Math.DivRem(index, perRow);
        int beside = Math.Min(perRow, count - row * perRow);
        return new Vector2(
            GameScreen.Width / 2 + (column - (beside - 1) / 2f) * Column * GameScreen.Scale,
            GameScreen.Height - (Top + row * Row) * GameScreen.Scale);
    }
}
