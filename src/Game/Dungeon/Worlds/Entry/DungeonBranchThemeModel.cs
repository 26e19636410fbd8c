using Engine.Ui;
using Talvik.Generation;
using Talvik.Run;

namespace Talvik.Worlds;

/// <summary>The card of a side path in the preview. Realm levels count from 0.</summary>
/// <param name="rest">The sign of a healing room if the next run's path has no chest but heals; else none.</param>
public sealed class DungeonBranchThemeModel(DungeonTheme theme, ThemeState themeState, DungeonState dungeonState, Sprite? rest)
{
    public Sprite? Background = theme.Background;
    public string Name = theme.Name;
    public bool Seen = themeState.Seen;
    public int UnlockLevel = theme.EvolutionLevelRequired;
    public Sprite? FeaturedReward = rest ?? theme.FeaturedReward?.Icon;
    public Sprite? FeaturedRewardBackground = theme.FeaturedReward?.Rarity?.RewardBubble;
    public int RealmLevel = dungeonState.EvolutionLevel;
    public Action? OnClicked;

    /// <summary>Notes that the player has seen the card unlocked.</summary>
    public Action? OnUnlockAnimFinished;

    public bool Unlocked => RealmLevel >= UnlockLevel;
}
