using Engine.Ui;
using Talvik.Inventory;

namespace Talvik.Player;

/// <summary>One of the player's levels, with all that it brings.</summary>
/// <param name="xpRequired">The experience needed for this level, counted from level 0.</param>
public sealed class PlayerLevelEntryModel(PlayerLevelEntry entry, int xpRequired, int levelIndex, int currentLevel, bool claimed)
{
    public int LevelIndex = levelIndex;
    public int XpRequired = xpRequired;
    public bool Unlocked = currentLevel >= levelIndex;
    public bool Claimed = claimed;
    public List<ItemQuantityModel> MinorRewards = entry.Rewards.ConvertAll(static reward => new ItemQuantityModel(reward));

    /// <summary>Icon of the building or screen that this level unlocks.</summary>
    public Sprite? MajorRewardIcon;
    public string? MajorRewardName;
    public string? MajorRewardDescription;
    public Action? OnClicked;
}
