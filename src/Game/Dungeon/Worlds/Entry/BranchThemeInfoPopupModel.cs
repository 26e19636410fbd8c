using Engine.Ui;
using Talvik.Generation;
using Talvik.Loot;
using Talvik.Rewards;

namespace Talvik.Worlds;

/// <summary>What a side path is like, how strong it is, and what can be found there.</summary>
public sealed class BranchThemeInfoPopupModel(
    DungeonTheme theme, DungeonInstanceDefinition realm, int squadPowerLevel, RewardIconAssets iconAssets)
{
    public string Name = theme.Name;
    public string Description = theme.Description;
    public Sprite? Background = theme.Background;

    /// <summary>What its door will say in the next run, if that leads past it.</summary>
    public int PowerLevel =
        realm.StrongestRoom(theme)?.ThreatLevel ?? Math.Min(realm.DungeonData.RecommendedPowerLevel, theme.PowerLevelCap);
    public int SquadPowerLevel = squadPowerLevel;
    public List<DungeonPreviewRewardModel> Rewards = ListRewards(theme, iconAssets);
    public Action? OnDismissClicked;

    /// <summary>Each find of the theme's own chests once, with its best chance.</summary>
    private static List<DungeonPreviewRewardModel> ListRewards(DungeonTheme theme, RewardIconAssets iconAssets)
    {
        EncounterRewardPool?[] pools =
        [
            theme.OverrideEncounterRewardPool ? theme.EncounterRewardPool : null,
            theme.OverrideTreasureRewardPool ? theme.TreasureRewardPool : null,
            theme.OverrideMiniBossRewardPool ? theme.MiniBossRewardPool : null,
        ];
        var grouper = new LootEntryGrouper(iconAssets);
        return [.. pools.SelectMany(static pool => pool?.Entries ?? [])
            .Where(static entry => !entry.LimitResult || entry.MaxResults > 0)
            .SelectMany(static entry => (entry.Value.LootTable as LootTableDefinition)?.CalculateEntries(unrollRandomItems: false) ?? [])
            .GroupBy(static row => row, grouper)
            .Select(static same => same.MaxBy(static row => row.DropChance))
            .OrderDescending(grouper)
            .Select(row => new DungeonPreviewRewardModel(row, iconAssets))];
    }
}
