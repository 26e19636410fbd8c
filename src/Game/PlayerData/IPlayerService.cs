using R3;

namespace Talvik.PlayerData;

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

    /// <summary>Each level that is reached, before the experience follows.</summary>
    Observable<int> ObservePlayerLevelledUp();

    void EnablePlayerControls(bool enabled);
    void GoIdle(bool idle);
    void AddPlayerXp(int xp, bool updateSave);
    void DebugModifyPlayerLevel(int delta);
    void DebugModifyPlayerXp(int delta);
}
