namespace Talvik.Player;

/// <summary>The screen that lists all player levels with their rewards.</summary>
public sealed class PlayerLevelScreenModel
{
    public List<PlayerLevelEntryModel> Levels = [];

    /// <summary>All experience since the game began.</summary>
    public int CurrentXp;
    public int CurrentLevel;

    /// <summary>Progress towards the next level, from 0 to 1.</summary>
    public float NextLevelProgress;
    public Action<int>? OnLevelClicked;
    public Action? OnDismissClicked;

    public PlayerLevelScreenModel(PlayerLevelConfig config, int level, int xp, IReadOnlyCollection<int> claimedLevels)
    {
        int total = 0;
        for (int i = 0; i < config.Levels.Count; i++)
        {
            int index = i;
            total += config.Levels[i].XPRequired;
            Levels.Add(new PlayerLevelEntryModel(config.Levels[i], total, i, level, claimedLevels.Contains(i))
            {
                OnClicked = () => OnLevelClicked?.Invoke(index),
            });
            if (i == level) CurrentXp = total + xp;
        }
        CurrentLevel = level;
        if (level < config.MaxLevel) NextLevelProgress = (float)xp / Math.Max(1, config.Levels[level + 1].XPRequired);
    }
}
