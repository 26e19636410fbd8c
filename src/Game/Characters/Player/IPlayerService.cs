using R3;
using Talvik.Rewards;

namespace Talvik.Player;

/// <summary>The player's level and experience, and the switches for controlling the party.</summary>
public interface IPlayerService
{
    /// <summary>Experience within the level.</summary>
    Observable<int> ObservePlayerXp();
    int PlayerXp { get; }
    Observable<int> ObservePlayerLevel();
    int PlayerLevel { get; }
    int MaxPlayerLevel { get; }
    Observable<bool> ObservePlayerControlsEnabled { get; }

    /// <summary>True while the party is told to stand still.</summary>
    Observable<bool> ObserveGoIdle { get; }

    /// <summary>The level rewards of each claim; starts with none.</summary>
    Observable<RewardClaimedModel?> ObserveRewardClaimedModel();

    /// <summary>Each level that is reached, published before the new experience and level.</summary>
    Observable<int> ObservePlayerLevelledUp();

    void EnablePlayerControls(bool enabled);
    void GoIdle(bool idle);
    void AddPlayerXp(int xp, bool updateSave);

    /// <param name="clickable">The nameplate opens the level screen and shows a badge for unclaimed rewards.</param>
    Observable<PlayerNameplateModel> ObservePlayerNameplateModel(bool clickable);

    /// <summary>None while the screen is closed.</summary>
    Observable<PlayerLevelScreenModel?> ObservePlaverLevelScreenModel();

    void DebugModifyPlayerLevel(int delta);
    void DebugModifyPlayerXp(int delta);
}
