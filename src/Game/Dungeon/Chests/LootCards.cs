using Engine.Ui;
using Talvik.Inventory;
using Talvik.Rewards;

namespace Talvik.Chests;

/// <summary>How the finds of a chest hang before the player: few of them, and the best last.</summary>
internal static class LootCards
{
    private const int Most = 4;

    /// <summary>How much larger the best card is, unless it is a mere item.</summary>
    private const float BestSize = 1.3f;

    /// <summary>Units of a card, from one to the next, and from the upper edge, where the run's buttons are, to their middle.</summary>
    private const float Width = 158, Gap = 16, Top = 226;

    /// <summary>What one wins only once comes before anything rare.</summary>
    public static IEnumerable<ItemQuantity> BestFirst(IEnumerable<ItemQuantity> loot, RewardIconAssets icons) => loot
        .OrderByDescending(static entry => entry.Item.Type is ItemType.Summon or ItemType.PotionRecipe)
        .ThenByDescending(entry => entry.Item.GetRarity(icons)?.Order ?? -1);

    /// <summary>What is worth reading. Ingredients are not, unless there is nothing else.</summary>
    /// <param name="finds">The best first.</param>
    /// <returns>The best last, each with its place.</returns>
    public static List<RewardItemModel> Choose(List<RewardItemModel> finds)
    {
        var worthy = finds.FindAll(static find => find.Goal == null);
        List<RewardItemModel> cards = [.. (worthy.Count > 0 ? worthy : finds).Take(Most).Reverse()];
        foreach (var (i, card) in cards.Index()) card.RewardIndex = i;
        return cards;
    }

    /// <summary>The middle of a card on the screen, in pixels, and its size.</summary>
    /// <param name="cards">All that hang there.</param>
    public static (Vector2 Place, float Size) Place(RewardItemModel card, List<RewardItemModel> cards)
    {
        float size = card == cards[^1] ? LastSize(card) : 1, row = (cards.Count - 1) * (Width + Gap) + LastSize(cards[^1]) * Width;
        float middle = card.RewardIndex * (Width + Gap) + (size * Width - row) / 2;
        return (new Vector2(GameScreen.Width / 2 + middle * GameScreen.Scale, GameScreen.Height - Top * GameScreen.Scale), size);
    }

    private static float LastSize(RewardItemModel card) =>
        card.Ready == null && card.Layout == RewardItemModel.RewardLayout.Item ? 1 : BestSize;
}
