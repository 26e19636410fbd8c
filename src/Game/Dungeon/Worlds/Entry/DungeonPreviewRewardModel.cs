using Engine.Ui;
using Talvik.Loot;
using Talvik.Rewards;

namespace Talvik.Worlds;

/// <summary>Something that a side path may hold.</summary>
public sealed class DungeonPreviewRewardModel
{
    /// <summary>Chance that the reward drops, from 0 to 1.</summary>
    public float Chance;
    public RewardIconType Type;
    public Sprite? Icon;
    public Sprite? Background;

    public DungeonPreviewRewardModel(LootTableDefinition.LootTableEntry row, RewardIconAssets iconAssets)
    {
        Chance = row.DropChance;
        (Type, Icon) = row.GetRewardIcon();
        Background = row.GetRewardRarity(iconAssets)?.RewardFrame;
    }
}
