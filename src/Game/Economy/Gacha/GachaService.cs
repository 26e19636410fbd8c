using Engine.Injection;
using Engine.Loop;
using Engine.Streams;
using R3;
using Talvik.Config;
using Talvik.Counters;
using Talvik.Inventory;
using Talvik.Loot;
using Talvik.Notifications;
using Talvik.Rewards;
using Talvik.Roster;
using Talvik.Saves;
using Talvik.Time;
using Talvik.UI;

namespace Talvik.Gacha;

/// <summary>The lockers: one that recharges and some that are paid for. This half opens them, the other builds their screens.</summary>
public sealed partial class GachaService : ISaveHandler, INotificationProvider, IDisposable
{
    private readonly CurrentValue<DateTime> _freeRechargeTime = new(DateTime.MinValue);
    private readonly CurrentValue<bool> _rewardSequenceInProgress = new(false);
    private readonly SerialDisposable _clockWatch = new();

    /// <summary>What has been granted, and waits to be shown.</summary>
    private readonly Queue<(GachaContainerDefinition Container, ItemsAwarded Awarded)> _opened = [];
    private LootTableDefinition? _lootTableOverride;

    [Inject] private readonly InventoryService _inventoryService = null!;
    [Inject] private readonly IConfigService _configService = null!;
    [Inject] private readonly SaveService _saveService = null!;
    [Inject] private readonly TimeService _timeService = null!;
    [Inject] private readonly NotificationsService _notificationsService = null!;
    [Inject] private readonly RewardService _rewardService = null!;
    [Inject] private readonly ValueTrackerService _valueTrackerService = null!;

    private bool IsFreeContainerReady => _timeService.Now >= _freeRechargeTime.Value;

    /// <summary>True from the opening animation until the summary is dismissed.</summary>
    public Observable<bool> ObserveRewardSequenceInProgress() => _rewardSequenceInProgress;

    public Observable<DateTime> ObserveFreeGachaRechargeTime() => _freeRechargeTime;

    /// <summary>Asks the clock in every frame, since the clock can jump.</summary>
    public Observable<bool> ObserveFreeCrateClaimable() =>
        Observable.EveryUpdate().Prepend(Unit.Default).Select(_ => IsFreeContainerReady).DistinctUntilChanged();

    /// <summary>The badge of the locker hall. A locker that only hard currency would open does not count.</summary>
    public Observable<CtaModel> ObserveCtaModel()
    {
        var anyAffordable = _configService.ObserveConfig<GachaConfig>()
            .CombineLatest(_inventoryService.ObserveItemChange(), (config, _) =>
                config.Containers?.Any(locker => locker.CallsPlayers && HoldsCost(locker)) == true)
            .DistinctUntilChanged();
        return ObserveFreeCrateClaimable().CombineLatest(anyAffordable, static (free, paid) => new CtaModel(free || paid));
    }

    /// <summary>The next opening, free or paid, draws from this table instead of its own.</summary>
    public void OverrideNextLootTable(LootTableDefinition? lootTable) => _lootTableOverride = lootTable;

    /// <summary>Opens a locker that has been paid for. All rewards are granted before the first of their screens is shown.</summary>
    public void PullGacha(GachaContainerDefinition container)
    {
        _opened.Enqueue((container, _rewardService.AwardItems(Draw(container), updateSave: true)));
        if (!_rewardSequenceInProgress.Value) ShowOpened().Detach();

        if (container is TimedGachaContainerDefinition) RemindOfNextOpening().Detach();
        _valueTrackerService.UpdateValue(TrackerKeyConstants.OpenLocker + container.Name, 1);
        _valueTrackerService.UpdateValue(TrackerKeyConstants.OpenLockerAny, 1);
    }

    public void DebugRefreshFreeGacha()
    {
        _freeRechargeTime.Value = _timeService.Now;
        _saveService.Save();
    }

    public List<NotificationInstance> ScheduleNotifications()
    {
        var wait = _freeRechargeTime.Value - _timeService.Now;
        if (wait <= TimeSpan.Zero) return [];

        return [new(null, "Free Locker Ready!", "A free locker is ready for you to open in the College!", (int)wait.TotalSeconds)];
    }

    public void GetSaveData(SaveData saveData) => saveData.Gacha = new GachaSaveData { FreeRechargeTime = _freeRechargeTime.Value };

    public Observable<Unit> LoadSaveData(SaveData? saveData)
    {
        _freeRechargeTime.Value = saveData?.Gacha?.FreeRechargeTime ?? DateTime.MinValue;
        _clockWatch.Disposable = _timeService.ObserveSetBack().Subscribe(_ => ShortenWait());
        return Observable.Return(Unit.Default);
    }

    public void Dispose() => _clockWatch.Dispose();

    /// <summary>One locker after the other: another may be opened meanwhile.</summary>
    private async Task ShowOpened()
    {
        _rewardSequenceInProgress.Value = true;
        try
        {
            while (_opened.TryDequeue(out var opened))
            {
                await Wait.Answer(done => _rewardService.ShowChestAnimation(opened.Container.VisualTemplate, done));
                await _rewardService.Reveal(opened.Awarded, cleared: true, hideOnComplete: true,
                    IsNewcomerDue(opened.Container) ? $"The next {opened.Container.Name} is for somebody new. Promised." : "",
                    growing: opened.Awarded.CharacterStatesChanged.Find(hero => _characterService.IsCalledToRankUp(hero.Character)).Character);
            }
        }
        finally
        {
            _rewardSequenceInProgress.Value = false; // also after a failure, or the courtyard would stay closed
        }
    }

    /// <summary>Nobody waits longer than from one opening to the next.</summary>
    private void ShortenWait() => _configService.ObserveConfig<GachaConfig>().Take(1).Subscribe(config =>
    {
        if (config.FreeContainer is not { } free) return;
        var latest = _timeService.Now.AddSeconds(free.RechargeTime);
        if (_freeRechargeTime.Value > latest) _freeRechargeTime.Value = latest;
    });

    private bool HoldsCost(PremiumGachaContainerDefinition container) => _inventoryService.HasItems(container.Cost);

    /// <summary>The wait counts from the opening: coming late banks nothing.</summary>
    private void PullFree(TimedGachaContainerDefinition container)
    {
        if (!IsFreeContainerReady) return;

        _freeRechargeTime.Value = _timeService.Now.AddSeconds(container.RechargeTime);
        PullGacha(container);
    }

    /// <summary>Each draw knows the earlier ones, so that no summon or recipe comes twice.</summary>
    private List<ItemQuantity> Draw(GachaContainerDefinition container)
    {
        var table = NextTableOf(container);
        List<ItemQuantity> loot = FindNewcomer() is { } hero ? [new(hero, _characterService.TokensToComeHome(hero))] : [];
        _lootTableOverride = null;
        bool isNewcomerDue = IsNewcomerDue(container);
        for (int i = 0; i < container.NumTableRolls; i++) loot.AddRange(table.DropLoot(loot, isNewcomerDue));
        if (table.CallsForMissing) RememberMiss(container, loot);
        return loot;
    }

    /// <summary>A locker that leans to whoever is missing has let the player down the last time: it doesn't do so twice in a row.</summary>
    private bool IsNewcomerDue(GachaContainerDefinition container) =>
        _characterService.FindMissing().Count > 0 && _valueTrackerService.GetValue(TrackerKeyConstants.MissNewcomer + container.Name) > 0;

    private void RememberMiss(GachaContainerDefinition container, List<ItemQuantity> loot)
    {
        var missing = _characterService.FindMissing();
        bool isMiss = missing.Count > 0 && !loot.Exists(won => won.Item.Character is { } hero && missing.Contains(hero));
        string key = TrackerKeyConstants.MissNewcomer + container.Name;
        _valueTrackerService.UpdateValue(key, (isMiss ? 1 : 0) - _valueTrackerService.GetValue(key), updateSave: false);
    }

    private LootTableDefinition NextTableOf(GachaContainerDefinition container)
    {
        bool isFirst = _valueTrackerService.GetValue(TrackerKeyConstants.OpenLocker + container.Name) == 0;
        return _lootTableOverride ?? (isFirst ? (container as TimedGachaContainerDefinition)?.FirstLootTable : null) ?? container.LootTable;
    }

    /// <summary>
    /// Whichever locker is opened first, somebody comes home out of it: players learn there what lockers are for. Whoever has been traced before the
    /// Landlord was ever beaten is left to him.
    /// </summary>
    private CharacterConfig? FindNewcomer()
    {
        if (_lootTableOverride != null || _valueTrackerService.GetValue(TrackerKeyConstants.OpenLockerAny) > 0) return null;
        bool isEarly = _valueTrackerService.GetValue(TrackerKeyConstants.CompleteRealmHauntedManor) == 0;
        return _characterService.FindMissing().Find(hero => !isEarly || _characterService.State(hero).Tokens == 0);
    }

    private async Task RemindOfNextOpening()
    {
        await _notificationsService.AskForPermissions();
        _notificationsService.ScheduleNotifications();
    }
}
