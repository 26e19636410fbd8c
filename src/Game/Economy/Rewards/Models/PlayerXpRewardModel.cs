using Talvik.Gacha;
using Talvik.Player;
using Talvik.Potions;
using Talvik.UI;

namespace Talvik.Rewards;

/// <summary>The experience bar of a summary. All experience is counted from the start of the level that the player had before.</summary>
public sealed class PlayerXpRewardModel
{
    /// <summary>The player's level before the reward, counted from 0.</summary>
    public int PreviousLevel;
    public int PreviousXp;
    public int NewXp;

    /// <summary>The levels that the bar passes, and the one that it then heads for.</summary>
    public List<PlayerLevel> NextLevels = [];
    public CtaModel LevelCta;

    public PlayerXpRewardModel(PlayerXpChange change, PlayerLevelConfig levels, GachaConfig gacha, PotionCraftingConfig lab,
        CtaModel levelCta)
    {
        (PreviousLevel, PreviousXp, NewXp, LevelCta) = (change.PreviousLevel, change.PreviousXp, change.NewXp, levelCta);
        int required = 0;
        for (int level = PreviousLevel + 1; level <= Math.Min(change.NewLevel + 1, levels.MaxLevel); level++)
        {
            var entry = levels.Levels[level];
            required += entry.XPRequired;
            if (level <= change.NewLevel) NewXp += entry.XPRequired;
            string? feature = level == gacha.PlayerLevelRequiredToUnlock ? "Lockers"
                : level == lab.PlayerLevelRequiredToUnlock ? "Potion Crafting" : null;
            NextLevels.Add(new PlayerLevel(required, feature, entry.Rewards.Count > 0));
        }
    }

    /// <param name="MajorReward">The name of a feature that the level unlocks.</param>
    /// <param name="HasMinorRewards">The level grants items.</param>
    public readonly record struct PlayerLevel(int XpRequired, string? MajorReward, bool HasMinorRewards);
}
