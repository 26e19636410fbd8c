using Engine.Ui;
using Talvik.Rewards;

namespace Talvik.Loot;

/// <summary>Something that can be won, and how likely.</summary>
public sealed class RewardItemPreviewModel
{
    /// <summary>From 0 to 1; none is not shown.</summary>
    public float? DropRate;
    public Sprite? Icon;
    public RewardIconType Type;

    /// <summary>The icon is a hero's portrait.</summary>
    public bool UseCharacterIcon;

    /// <summary>Shows only the shape.</summary>
    public bool HideReward;
    public Action? DismissClicked;

    public RewardItemPreviewModel()
    {
    }

    /// <param name="showTokenCharacter">Shows the tokens of one hero as that hero.</param>
    public RewardItemPreviewModel(LootTableDefinition.LootTableEntry entry, bool showTokenCharacter, bool hideReward)
    {
        UseCharacterIcon = showTokenCharacter && entry.ItemType == LootItemType.CharacterToken;
        (Type, Icon) = UseCharacterIcon ? (RewardIconType.Custom, entry.Character?.Icon) : entry.GetRewardIcon();
        (HideReward, DropRate) = (hideReward, entry.DropChance);
    }
}
