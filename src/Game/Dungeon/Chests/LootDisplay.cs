using Engine.Rendering;
using Talvik.Inventory;
using Talvik.Rewards;

namespace Talvik.Chests;

/// <summary>
/// How a great boss's loot is laid out before the player: the best piece in the middle, the others in columns to its left and right. All of them
/// lie in the plane of the picture, so that no name covers another, wherever the chest stands.
/// </summary>
internal static class LootDisplay
{
    private const int PerColumn = 2;

    /// <summary>Metres from the best piece to the columns beside it, from these to the next ones, and between two pieces of a column.</summary>
    private const float FirstColumn = 2.3f, NextColumn = 1.9f, Row = 1.3f;

    /// <summary>Metres above the chest's foot, and towards the player.</summary>
    private const float Height = 0.5f, Nearness = 1;

    /// <summary>The share of the picture's height that pieces may reach: above it lie the run's buttons.</summary>
    private const float Ceiling = 0.83f;

    /// <summary>Metres over its place at which a piece's icon floats.</summary>
    private const float Icon = 0.7f;

    /// <summary>What one wins only once comes before anything rare.</summary>
    public static IEnumerable<ItemQuantity> BestFirst(IEnumerable<ItemQuantity> loot, RewardIconAssets icons) => loot
        .OrderByDescending(static entry => entry.Item.Type is ItemType.Summon or ItemType.PotionRecipe)
        .ThenByDescending(entry => entry.Item.GetRarity(icons)?.Order ?? -1);

    /// <summary>The way from the chest to the place of this piece. The best one is the first.</summary>
    public static Vector3 Place(int index, Vector3 chest, CameraView view)
    {
        var middle = Height * view.Up - Nearness * view.Forward;
        var highest = view.ToScreen(chest + middle + Row / 2 * view.Up + Icon * Vector3.UnitY);
        float tooHigh = (highest.Y - view.Viewport.Bottom) / view.Viewport.Height - Ceiling;
        if (tooHigh > 0) middle -= tooHigh * 2 * view.HalfHeight * highest.Z * view.Up;
        if (index == 0) return middle;
        var (pair, side) = Math.DivRem(index - 1, 2);
        var (column, row) = Math.DivRem(pair, PerColumn);
        return middle + (side * 2 - 1) * (FirstColumn + column * NextColumn) * view.Right + (0.5f - row) * Row * view.Up;
    }
}
