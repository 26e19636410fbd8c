using Engine.Content;
using Engine.Ui;
using Talvik.Roster;

namespace Talvik.Rewards;

/// <summary>How rewards look that have no picture of their own.</summary>
public sealed class RewardIconAssets : Asset
{
    [Authored] private RewardAssets? _characterToken;
    [Authored] private RewardAssets? _playerXp;
    [Authored] private RewardAssets? _potionRecipe;
    [Authored] private RewardAssets? _summon;
    [Authored] private RewardAssets? _itemTable;
    [Authored] private RewardAssets? _potionIngredient;

    /// <summary>The picture to show for a reward: its own, or that of its kind.</summary>
    public Sprite? GetIcon(RewardIconType type, Sprite? own) => type == RewardIconType.Custom ? own : GetRewardAssets(type)?.Icon;

    public RewardAssets? GetRewardAssets(RewardIconType type) => type switch
    {
        RewardIconType.CharacterToken => _characterToken,
        RewardIconType.PlayerXp => _playerXp,
        RewardIconType.PotionRecipe => _potionRecipe,
        RewardIconType.Summon => _summon,
        RewardIconType.ItemTable => _itemTable,
        RewardIconType.PotionIngredient => _potionIngredient,
        _ => null,
    };
}

public sealed class RewardAssets
{
    public string Name = "";
    public Sprite? Icon;
    public Rarity? Rarity;
}
