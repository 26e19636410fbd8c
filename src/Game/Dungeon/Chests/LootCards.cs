using Engine.Ui;
using Talvik.Inventory;
using Talvik.Rewards;
using Talvik.Roster;

namespace Talvik.Chests;

/// <summary>How the finds of a chest hang before the player: few of them, and the best last.</summary>
internal static class LootCards
{
    private const int Most = 4;

    /// <summary>The share of their bar that a hero's tokens have to fill.</summary>
    private const float Noticed = 0.1f;

    /// <summary>How much larger the best card is if it is no plain item, and the greatest prize of a run, which hangs there alone.</summary>
    private const float BestSize = 1.3f, PrizeSize = 1.8f;

    /// <summary>Units of a card, from one to the next, and from the upper edge, where the run's buttons are, to their middle.</summary>
    private const float Width = 158, Gap = 16, Top = 226, PrizeTop = 310;

    /// <summary>What one wins only once comes before anything rare.</summary>
    public static IEnumerable<ItemQuantity> BestFirst(IEnumerable<ItemQuantity> loot, RewardIconAssets icons) => loot
        .OrderByDescending(static entry => entry.Item.Type is ItemType.Summon or ItemType.PotionRecipe)
        .ThenByDescending(entry => entry.Item.GetRarity(icons)?.Order ?? -1);

    /// <summary>
    /// What a great boss has kept: the thing that nobody has had before, else whoever can rank up by it, else one of the squad, else whoever is
    /// closest to coming home. None if all is small change, or only fills full bars again.
    /// </summary>
    /// <param name="loot">What the finds show.</param>
    public static RewardItemModel? FindPrize(List<RewardItemModel> finds, List<ItemQuantity> loot, List<CharacterConfig> squad) => finds.Zip(loot)
        .Where(static find => find.First.IsNews || (find.Second.Item.Character != null && find.First.FillAt(0) < 1))
        .OrderByDescending(static find => find.First.IsNews ? find.First.Worth : 0)
        .ThenByDescending(static find => find.First.FillAt(1) >= 1)
        .ThenByDescending(find => squad.Contains(find.Second.Item.Character!))
        .ThenByDescending(static find => find.First.FillAt(1))
        .Select(static find => find.First).FirstOrDefault();

    /// <summary>What is worth reading. Ingredients come last, and only where there is room.</summary>
    /// <param name="finds">The best first.</param>
    /// <returns>The best last, each with its place.</returns>
    public static List<RewardItemModel> Choose(List<RewardItemModel> finds) =>
        InOrder([.. finds.OrderBy(static find => find.Goal != null).Take(Most).Reverse()]);

    /// <summary>
    /// What is worth stopping for in any room: what one wins only once, tokens that move their hero's bar, and an item that makes a level
    /// affordable.
    /// </summary>
    public static bool IsNews(ItemQuantity find, RewardItemModel card) => find.Item.Type switch
    {
        ItemType.Summon or ItemType.PotionRecipe => true,
        ItemType.CharacterToken => card.FillAt(1) - card.FillAt(0) >= Noticed,
        _ => card.Goal == null && card.PreviousTokens < card.NextRankCost && card.CurrentTokens >= card.NextRankCost,
    };

    /// <summary>Gives each its place, from the left.</summary>
    private static List<RewardItemModel> InOrder(List<RewardItemModel> cards)
    {
        foreach (var (i, card) in cards.Index()) card.RewardIndex = i;
        return cards;
    }

    /// <summary>The middle of a card on the screen, in pixels, and its size.</summary>
    /// <param name="cards">All that hang there.</param>
    public static (Vector2 Place, float Size) Place(RewardItemModel card, List<RewardItemModel> cards)
    {
        float size = card == cards[^1] ? LastSize(cards) : 1, row = (cards.Count - 1) * (Width + Gap) + LastSize(cards) * Width;
        float middle = card.RewardIndex * (Width + Gap) + (size * Width - row) / 2, top = card.IsGreatest ? PrizeTop : Top;
        return (new Vector2(GameScreen.Width / 2 + middle * GameScreen.Scale, GameScreen.Height - top * GameScreen.Scale), size);
    }

    private static float LastSize(List<RewardItemModel> cards) => cards[^1] switch
    {
        { IsGreatest: true } => PrizeSize,
        { Layout: RewardItemModel.RewardLayout.Item, IsNews: false } => 1,
        _ => BestSize,
    };
}
