using Engine.Content;
using Engine.Streams;
using R3;
using Talvik.Fight;
using Talvik.Inventory;
using Talvik.Loot;
using Talvik.Quests;

namespace Talvik.Chests;

public sealed partial class ChestService
{
    private readonly Queue<Action> _rewardQueue = [];
    private readonly Event<Unit> _dungeonFinished = new();
    private readonly CurrentValue<DungeonResultAnimationModel?> _dungeonResultAnimationModel = new(null);
    private readonly CurrentValue<ReviveScreenContext?> _reviveScreenContext = new(null);
    private int _timesRevived, _reviveLimit;
    private bool _revivesEnabled;

    /// <summary>The room loop's continuation: true revives the party, false returns to the hub.</summary>
    private Action<bool>? _rewardSummaryCallback;

    public Observable<Unit> ObserveDungeonFinished => _dungeonFinished;

    public Observable<DungeonResultAnimationModel?> ObserveDungeonResultAnimationModel() => _dungeonResultAnimationModel;

    public Observable<DungeonReviveScreenModel?> ObserveReviveModel()
    {
        var price = _configService.ObserveConfig<CombatConfig>().Select(config => config.ReviveCost is { Item: { } item } cost
            ? _inventoryService.ObserveItemQuantity(item).Select(owned => (Cost: cost, Owned: owned))
            : Observable.Return((Cost: config.ReviveCost, Owned: 0))).Switch();
        return _reviveScreenContext.CombineLatest(price, (context, now) => context == null ? null : new DungeonReviveScreenModel
        {
            ReviveCost = new ItemCostModel(now.Cost.Item!, now.Cost.Quantity, now.Owned),
            CurrentLoot = CreateLootEntries(),
            OnRevive = () => Revive(now.Cost),
            OnDismiss = () => DeclineRevive(context),
        });
    }

    public void EnableRevives(bool enabled) => _revivesEnabled = enabled;

    /// <summary>Awards what the run has earned and queues its last screens, which <see cref="ShowDungeonResult"/> then shows.</summary>
    public void DungeonFinished(bool cleared)
    {
        _dungeonFinished.Publish(Unit.Default); // loot in flight reports itself here
        var realm = _dungeonService.CurrentDungeon;
        _rewardQueue.Clear();
        var quest = CreateQuestRow(); // shows how far the run has brought it, so it is asked before the run is recorded
        _rewardQueue.Enqueue(() => ShowResultAnimation(cleared, quest));
        if (cleared)
        {
            var loot = CurrentLoot;
            AwardItems([.. loot, .. realm?.CompletionRewards?.DropLoot(loot) ?? []], cleared: true);
        }
        else if (_revivesEnabled && _timesRevived < _reviveLimit) _rewardQueue.Enqueue(() => ShowReviveScreen(realm?.FailureRewards));
        else AwardFailure(realm?.FailureRewards);
    }

    /// <param name="callback">Called once: with true when the player has paid for a revive, with false after the last screen.</param>
    public void ShowDungeonResult(Action<bool> callback)
    {
        _currentLootScreenVisible.Value = false;
        _rewardSummaryCallback = callback;
        ShowNextRewardScreen();
    }

    public void HideRewardSummary()
    {
        _rewardSummaryCallback = null;
        _dungeonResultAnimationModel.Value = null;
        _reviveScreenContext.Value = null;
        _rewardService.HideRewardScreens();
    }

    private void AwardFailure(BaseLootTableDefinition? failureRewards) =>
        AwardItems([.. failureRewards?.DropLoot(null) ?? []], cleared: false);

    private void AwardItems(List<ItemQuantity> items, bool cleared)
    {
        if (_dungeonService.IsInRun) _dungeonService.RecordResult(cleared); // a floor of the tower ends here too
        var awarded = _rewardService.AwardItems(items, updateSave: true);
        foreach (var step in _rewardService.RevealSteps(awarded, cleared, ShowNextRewardScreen)) _rewardQueue.Enqueue(step);
        _rewardQueue.Enqueue(() =>
            _rewardService.ShowRewardsScreen(awarded, cleared, hideOnComplete: false, showIfEmpty: true, ShowNextRewardScreen));
    }

    private void ShowNextRewardScreen()
    {
        if (_rewardQueue.TryDequeue(out var show)) show();
        else Conclude(revive: false);
    }

    /// <summary>The summary stays on screen while the hub loads: a second click on it must not end the run again.</summary>
    private void Conclude(bool revive)
    {
        var callback = _rewardSummaryCallback;
        _rewardSummaryCallback = null;
        callback?.Invoke(revive);
    }

    private void ShowResultAnimation(bool cleared, QuestEntryContainerModel? quest) => _dungeonResultAnimationModel.Value = new DungeonResultAnimationModel
    {
        Cleared = cleared,
        CharacterTemplates = [.. (_partyService.LocalPlayerPartyValue?.Members ?? []).Select(static member => member.Config.VisualsTemplate)
            .OfType<Template>()],
        Quests = quest == null ? [] : [quest],
        OnFinished = () =>
        {
            if (_rewardQueue.Count > 0) _dungeonResultAnimationModel.Value = null;
            ShowNextRewardScreen();
        },
    };

    private QuestEntryContainerModel? CreateQuestRow()
    {
        var (quest, progress) = _dungeonService.ActiveRealmQuestProgress;
        if (quest == null || _dungeonService.CurrentDungeon is not { } realm) return null;
        var state = _dungeonService.GetDungeonState(realm);
        return QuestEntryContainerModel.Create(quest, state.QuestProgress, progress, QuestState.Active, state.EvolutionLevel,
            _dungeonThemeService.GetLinkedThemes(realm.DungeonDefinition.Theme));
    }

    private void ShowReviveScreen(BaseLootTableDefinition? failureRewards) =>
        _reviveScreenContext.Value = new ReviveScreenContext(failureRewards);

    private void Revive(InventoryItemQuantity cost)
    {
        if (_reviveScreenContext.Value == null || !_inventoryService.RemoveItem(cost, updateSave: true)) return;
        _timesRevived++;
        Conclude(revive: true);
    }

    private void DeclineRevive(ReviveScreenContext offer)
    {
        if (_reviveScreenContext.Value == null) return;
        AwardFailure(offer.FailureRewards);
        _reviveScreenContext.Value = null;
        ShowNextRewardScreen();
    }

    /// <param name="FailureRewards">What the player gets when they decline.</param>
    private sealed record ReviveScreenContext(BaseLootTableDefinition? FailureRewards);
}
