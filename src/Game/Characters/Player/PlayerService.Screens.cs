/*
 * Turns the player's progress into models for the nameplate and the level screen, and supplies the
 * reminders to come back. The models are built anew when a stream behind them changes, so a click
 * only has to change a value, such as the screen's visibility or the claimed levels. The level
 * screen starts from the level table; then worlds and after them features write their icons and
 * texts onto the entries of the levels at which they open.
 */
using Engine.Streams;
using Engine.Ui;
using R3;
using Talvik.Gacha;
using Talvik.Hub;
using Talvik.Notifications;
using Talvik.Potions;
using Talvik.Rewards;
using Talvik.UI;
using Talvik.Worlds;

namespace Talvik.Player;

// What players see of their level, and how they are reminded to come back.
public sealed partial class PlayerService
{
    private const int SecondsPerDay = 24 * 60 * 60;

    private readonly CurrentValue<bool> _playerLevelScreenVisible = new(false);
    private readonly Event<RewardClaimedModel?> _rewardClaimedModel = new();

    /// <summary>
    /// Everybody who subscribes gets null first, so a combination with other streams need not wait
    /// for the first claim.
    /// </summary>
    public Observable<RewardClaimedModel?> ObserveRewardClaimedModel() => _rewardClaimedModel.Prepend((RewardClaimedModel?)null);

    public Observable<PlayerNameplateModel> ObservePlayerNameplateModel(bool clickable)
    {
        var inTutorial = ftueService.ObserveInTutorial();
        // The last level has no next one, so its price is given as 0 and the table is not read
        // past its end. The badge counts nothing during a tutorial or on a plate that cannot be
        // clicked.
        return _playerXp.CombineLatest(_playerLevel, _playerName, _playerLevelRewardsClaimed, inTutorial,
            (xp, level, name, claimed, busy) => new PlayerNameplateModel
            {
                Name = name,
                Level = level,
                Xp = xp,
                NextLevelXp = level < MaxPlayerLevel ? XpFor(level + 1) : 0,
                IsMaxLevel = level >= MaxPlayerLevel,
                Cta = new CtaModel(clickable && !busy ? CountWaitingRewards(level, claimed) : 0),
                OnClicked = clickable ? () => _playerLevelScreenVisible.Value = true : null,
            });
    }

    public Observable<PlayerLevelScreenModel?> ObservePlaverLevelScreenModel()
    {
        // The configs are combined into one list of features beforehand, so new experience or a
        // new claim does not look up the assets again.
        var features = configService.ObserveConfig<PotionCraftingConfig>()
            .CombineLatest(configService.ObserveConfig<GachaConfig>(), configService.ObserveConfig<FrontendConfig>(), FindFeatures);
        // The claimed levels are among the sources, so a claim on the open screen shows at once.
        return _playerLevelScreenVisible.CombineLatest(_playerXp, _playerLevel, features, worldDefinitionDatabase.ObserveContents,
            _playerLevelRewardsClaimed,
            (visible, xp, level, opened, worlds, claimed) => visible ? CreateLevelScreen(xp, level, opened, worlds, claimed) : null);
    }

    /// <summary>
    /// The last argument is in seconds: 86,400 for the first reminder and twice that for the
    /// second.
    /// </summary>
    public List<NotificationInstance> ScheduleNotifications() =>
    [
        new(null, "Wendeck Needs You!", "The students need you to find a way home!", SecondsPerDay),
        new(null, "Rescue More Characters!", "There are more students who need rescuing, come back and find them all!", 2 * SecondsPerDay),
    ];

    /// <summary>
    /// Counts from level 0 up to the reached level, and leaves out levels that give nothing. At
    /// level 3, with rewards on levels 1 to 3 and only level 1 claimed, two are waiting.
    /// </summary>
    private int CountWaitingRewards(int level, List<int> claimed)
    {
        int count = 0;
        // The second limit matters for an empty table, where the player is at level 0 but no entry
        // exists.
        for (int i = 0; i <= level && i < playerLevelConfig.Levels.Count; i++)
            if (playerLevelConfig.Levels[i].Rewards.Count > 0 && !claimed.Contains(i)) count++;
        return count;
    }

    private PlayerLevelScreenModel CreateLevelScreen(int xp, int level, List<(int Level, FeatureUnlockAssets.Assets? Assets)> features,
        List<WorldDefinition> worlds, List<int> claimed)
    {
        var screen = new PlayerLevelScreenModel(playerLevelConfig, level, xp, claimed)
        {
            OnLevelClicked = ClaimLevelRewards,
            OnDismissClicked = () => _playerLevelScreenVisible.Value = false,
        };
        // Worlds that need no level are open from the start and are not announced. The text
        // changes once the level is reached.
        foreach (var world in worlds)
            if (world.PlayerLevelRequired > 0)
                Announce(screen, world.PlayerLevelRequired, world.Icon, world.LockedIcon, world.Name,
                    level < world.PlayerLevelRequired ? "Unlock the " + world.Name : "You are tall enough now");
        // Runs after the worlds, so a feature replaces a world that opens at the same level. One
        // without assets is skipped and leaves the world's entry as it is.
        foreach (var (opensAt, assets) in features)
            if (assets != null) Announce(screen, opensAt, assets.Icon, assets.LockedIcon, assets.Name, assets.Description);
        return screen;
    }

    /// <summary>Buildings, then screens. Of two features at one level the later one is shown.</summary>
    private List<(int Level, FeatureUnlockAssets.Assets? Assets)> FindFeatures(PotionCraftingConfig potions, GachaConfig lockers,
        FrontendConfig screens) =>
    [
        (potions.PlayerLevelRequiredToUnlock, featureUnlockAssets.GetAssets(HubBuilding.PotionCrafting)),
        (lockers.PlayerLevelRequiredToUnlock, featureUnlockAssets.GetAssets(HubBuilding.Gacha)),
        .. (screens.ScreenUnlockConditions ?? [])
        .Select(condition => (condition.PlayerLevel, featureUnlockAssets.GetAssets(condition.Screen))),
    ];

    private static void Announce(PlayerLevelScreenModel screen, int level, Sprite? icon, Sprite? lockedIcon, string name,
        string description)
    {
        // A config can name a level that the table does not have; there is no entry to write on
        // then.
        if (level < 0 || level >= screen.Levels.Count) return;
        var entry = screen.Levels[level];
        // Something that opens at level 4 shows its locked icon at level 3 and the other one from
        // level 4 on.
        entry.MajorRewardIcon = screen.CurrentLevel < level ? lockedIcon : icon;
        entry.MajorRewardName = name;
        entry.MajorRewardDescription = description;
    }
}
