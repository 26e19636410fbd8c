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

    /// <summary>For the tokens of one hero: whose they are. All tokens share one icon.</summary>
    public Sprite? Hero;

    public DungeonPreviewRewardModel(LootTableDefinition.LootTableEntry row, RewardIconAssets iconAssets)
    {
        Chance = row.DropChance;
        (Type, Icon) = row.GetRewardIcon();
        Hero = row.Character?.Icon;
        Background = row.GetRewardRarity(iconAssets)?.RewardFrame;
    }
}
