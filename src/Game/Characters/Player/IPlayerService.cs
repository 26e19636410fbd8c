using R3;
using Talvik.Rewards;

namespace Talvik.Player;

/// <summary>The player's own progress, and whether they lead their party now.</summary>
public interface IPlayerService
{
    /// <summary>Experience within the level.</summary>
    Observable<int> ObservePlayerXp();
    int PlayerXp { get; }
    Observable<int> ObservePlayerLevel();
    int PlayerLevel { get; }
    int MaxPlayerLevel { get; }
    Observable<bool> ObservePlayerControlsEnabled { get; }

    /// <summary>The party stands and waits.</summary>
    Observable<bool> ObserveGoIdle { get; }

    /// <summary>What was claimed last; none at first.</summary>
    Observable<RewardClaimedModel?> ObserveRewardClaimedModel();

    /// <summary>Each level that is reached, before the experience follows.</summary>
    Observable<int> ObservePlayerLevelledUp();

    void EnablePlayerControls(bool enabled);
    void GoIdle(bool idle);
    void AddPlayerXp(int xp, bool updateSave);

    /// <param name="clickable">It opens the level screen and tells of rewards that wait.</param>
    Observable<PlayerNameplateModel> ObservePlayerNameplateModel(bool clickable);

    /// <summary>None while the screen is closed.</summary>
    Observable<PlayerLevelScreenModel?> ObservePlaverLevelScreenModel();

    void DebugModifyPlayerLevel(int delta);
    void DebugModifyPlayerXp(int delta);
}
