/*
 * Keeps the player's progress in values that others can observe, and changes it through gains,
 * claims, debug steps and loading. Experience counts from the start of the current level, so a
 * level that is earned takes its price off the total. CanRise and XpFor hold the rule for when
 * that happens, and the methods that change experience share them. Changes to claims and debug
 * steps are saved at once, while AddPlayerXp leaves that to its caller.
 */
using Engine.Loop;
using Engine.Streams;
using R3;
using Talvik.Config;
using Talvik.Hub;
using Talvik.Inventory;
using Talvik.Notifications;
using Talvik.Rewards;
using Talvik.Saves;
using Talvik.Tutorials;
using Talvik.Worlds;

namespace Talvik.Player;

/// <summary>Keeps the player's name, level, experience and claimed level rewards.</summary>
public sealed partial class PlayerService(
    PlayerLevelConfig playerLevelConfig, IConfigService configService, InventoryService inventoryService, SaveService saveService,
    FtueService ftueService, FeatureUnlockAssets featureUnlockAssets, WorldDefinitionDatabase worldDefinitionDatabase)
        : IPlayerService, ISaveHandler, INotificationProvider
{
    private readonly CurrentValue<string> _playerName = new("");
    private readonly CurrentValue<int> _playerXp = new(0), _playerLevel = new(0);
    private readonly CurrentValue<List<int>> _playerLevelRewardsClaimed = new([]);
    private readonly CurrentValue<bool> _playerControlsEnabled = new(true), _goIdle = new(false);
    private readonly Event<int> _playerLevelledUp = new();

    public Observable<int> ObservePlayerXp() => _playerXp;
    public int PlayerXp => _playerXp.Value;
    public Observable<int> ObservePlayerLevel() => _playerLevel;
    public int PlayerLevel => _playerLevel.Value;
    /// <summary>
    /// An empty table has -1 as its last level. Raising that to 0 keeps the limits valid for
    /// Math.Clamp, which throws if the upper one is below the lower.
    /// </summary>
    public int MaxPlayerLevel => Math.Max(0, playerLevelConfig.MaxLevel);
    public Observable<bool> ObservePlayerControlsEnabled => _playerControlsEnabled;
    public Observable<bool> ObserveGoIdle => _goIdle;
    public Observable<int> ObservePlayerLevelledUp() => _playerLevelledUp;

    public void EnablePlayerControls(bool enabled) => _playerControlsEnabled.Value = enabled;

    public void GoIdle(bool idle) => _goIdle.Value = idle;

    /// <summary>Adds experience and raises the level. On the last level the experience only accumulates.</summary>
    public void AddPlayerXp(int xp, bool updateSave)
    {
        // Works on local copies, since one gain can pay for several levels. If level 1 takes 100
        // and level 2 takes 150, a player at level 0 with 80 who gains 200 has 280, reaches level
        // 1 with 180 left and level 2 with 30.
        int total = PlayerXp + xp, level = PlayerLevel;
        while (CanRise(level, total))
        {
            _playerLevelledUp.Publish(++level);
            total -= XpFor(level);
        }
        _playerXp.Value = total;
        _playerLevel.Value = level;
        if (updateSave) saveService.Save();
    }

    /// <summary>Adds a level's rewards to the inventory, unless they were claimed before.</summary>
    public void ClaimLevelRewards(int level)
    {
        var claimed = _playerLevelRewardsClaimed.Value;
        if (claimed.Contains(level)) return;
        var rewards = playerLevelConfig.Levels[level].Rewards;
        // Not saved yet, because the save below stores the items and the claim together.
        inventoryService.AddItems(rewards, updateSave: false);
        // Sets a new list instead of adding to the old one, so that the value changes and its
        // observers hear of it.
        _playerLevelRewardsClaimed.Value = [.. claimed, level];
        saveService.Save();
        // A level without rewards is marked as claimed, too, but nothing is published for it.
        if (rewards.Count > 0) _rewardClaimedModel.Publish(new RewardClaimedModel(rewards));
    }

    public void DebugModifyPlayerLevel(int delta)
    {
        _playerLevel.Value = Math.Clamp(PlayerLevel + delta, 0, MaxPlayerLevel);
        // Rewards of levels above the new one can be claimed again when the player gets back
        // there.
        ForgetClaimsAbove(PlayerLevel);
        // Experience that would pay for the next level is cut to one below its price, so 250
        // becomes 99 if the price is 100.
        if (CanRise(PlayerLevel, PlayerXp)) _playerXp.Value = XpFor(PlayerLevel + 1) - 1;
        saveService.Save();
    }

    public void DebugModifyPlayerXp(int delta)
    {
        // Rises without publishing the levels. A loss goes down through them: at level 2 with 30,
        // where level 2 took 150, a delta of -50 leaves -20, which becomes level 1 with 130.
        int total = PlayerXp + delta, level = PlayerLevel;
        while (CanRise(level, total)) total -= XpFor(++level);
        while (total < 0 && level > 0) total += XpFor(level--);
        // Below level 0 there is nothing left to take from, so the rest of a loss is dropped.
        _playerXp.Value = Math.Max(0, total);
        _playerLevel.Value = level;
        ForgetClaimsAbove(level);
        saveService.Save();
    }

    public void GetSaveData(SaveData saveData) => saveData.Player = new PlayerSaveData
    {
        Name = _playerName.Value,
        Level = PlayerLevel,
        Xp = PlayerXp,
        LevelRewardsClaimed = [.. _playerLevelRewardsClaimed.Value],
    };

    /// <summary>
    /// Without a save, or where it lacks a field, the player starts with a made-up name, level 0,
    /// no experience and no claims.
    /// </summary>
    public Observable<Unit> LoadSaveData(SaveData? saveData)
    {
        var saved = saveData?.Player;
        _playerName.Value = saved?.Name ?? $"Player_{1 + GameRandom.Below(1000):0000}";
        // A saved level can lie beyond the present table, and would then be used as an index past
        // its end.
        _playerLevel.Value = Math.Clamp(saved?.Level ?? 0, 0, MaxPlayerLevel);
        _playerXp.Value = Math.Max(0, saved?.Xp ?? 0);
        // Adding nothing still runs the check for a rise, in case the loaded experience already
        // pays for the next level. Level and experience must be set before.
        AddPlayerXp(0, updateSave: false);
        // Copied, so that the service does not share its list with the save data.
        _playerLevelRewardsClaimed.Value = [.. saved?.LevelRewardsClaimed ?? []];
        return Observable.Return(Unit.Default);
    }

    /// <summary>
    /// The last level is ruled out first, which also keeps XpFor from reading past the table.
    /// </summary>
    private bool CanRise(int level, int xp) => level < MaxPlayerLevel && xp >= XpFor(level + 1);

    private int XpFor(int level) => playerLevelConfig.Levels[level].XPRequired;

    private void ForgetClaimsAbove(int level) =>
        _playerLevelRewardsClaimed.Value = _playerLevelRewardsClaimed.Value.FindAll(claimed => claimed <= level);
}
