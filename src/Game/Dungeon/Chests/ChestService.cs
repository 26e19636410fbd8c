using Engine.Injection;
using Engine.Streams;
using Engine.Ui;
using R3;
using Talvik.Config;
using Talvik.Counters;
using Talvik.Encounters;
using Talvik.Entities;
using Talvik.Fight;
using Talvik.Generation;
using Talvik.Haptics;
using Talvik.Inventory;
using Talvik.Parties;
using Talvik.Quests;
using Talvik.Rewards;
using Talvik.Run;
using Talvik.Treats;
using Talvik.UI;

namespace Talvik.Chests;

/// <summary>Keeps the loot of a run. The other half of the class ends the run: it awards the loot and leads through the screens.</summary>
public sealed partial class ChestService : IDisposable
{
    private readonly InventoryService _inventoryService;
    private readonly DungeonService _dungeonService;
    private readonly DungeonThemeService _dungeonThemeService;
    private readonly IPartyService _partyService;
    private readonly RewardService _rewardService;
    private readonly IConfigService _configService;
    private readonly HapticFeedbackService _hapticFeedbackService;
    private readonly RewardIconAssets _rewardIconAssets;
    private readonly VibrationDefinition? _lootVibrationDefinition;
    private readonly float _lootVibrationDelay;

    [Inject] private readonly ValueTrackerService _valueTrackerService = null!;

    private readonly CurrentValue<Vector3?> _onChestOpened = new(null);
    private readonly CurrentValue<ShownLootModel?> _shownLoot = new(null);
    private readonly Event<ChestConfig?> _openedChest = new();
    private readonly OrderedDictionary<Item, int> _currentLoot = [];
    private readonly Event<ItemQuantity> _lootAdded = new();
    private readonly CurrentValue<bool> _newLootAdded = new(false), _currentLootScreenVisible = new(false);
    private readonly CompositeDisposable _disposables = [];
    private readonly SerialDisposable _vibrationTimer = new();
    private List<Guid> _chestsOpened = [];

    /// <summary>The names of all that the player could pick in this run, taken or not.</summary>
    private HashSet<string> _offeredFinds = [];
    private int _queuedLootVibration;

    /// <param name="lootVibrationDelay">Seconds between the vibrations of items that arrive together.</param>
    public ChestService(InventoryService inventoryService, DungeonService dungeonService, DungeonThemeService dungeonThemeService,
        IPartyService partyService, RewardService rewardService, IConfigService configService, HapticFeedbackService hapticFeedbackService,
        RewardIconAssets rewardIconAssets, VibrationDefinition? lootVibrationDefinition = null, float lootVibrationDelay = 0.3f)
    {
        (_inventoryService, _dungeonService, _dungeonThemeService) = (inventoryService, dungeonService, dungeonThemeService);
        (_partyService, _rewardService, _configService) = (partyService, rewardService, configService);
        (_hapticFeedbackService, _rewardIconAssets) = (hapticFeedbackService, rewardIconAssets);
        (_lootVibrationDefinition, _lootVibrationDelay) = (lootVibrationDefinition, lootVibrationDelay);
        _disposables.Add(_vibrationTimer);
        _disposables.Add(configService.ObserveConfig<CombatConfig>().Subscribe(config => _reviveLimit = config.ReviveLevelLimit));
    }

    public IReadOnlyList<Guid> ChestsOpened => _chestsOpened;

    /// <summary>One entry for each item, in the order in which they were first gathered.</summary>
    public List<ItemQuantity> CurrentLoot => [.. _currentLoot.Select(static entry => new ItemQuantity(entry.Key, entry.Value))];

    /// <summary>The point in the world to which loot flies.</summary>
    public Vector3 LootTargetPosition { get; set; }

    /// <summary>Tells the same for what helps a hero, or the summon if there is none.</summary>
    public Func<Character?, Vector3>? FindHelpedOnScreen { get; set; }

    public Observable<ItemQuantity> ObserveLootAdded => _lootAdded;
    public Observable<ChestConfig?> ObserveChestOpened => _openedChest;

    /// <summary>What hangs before the player and waits for a click, if there is anything.</summary>
    public Observable<ShownLootModel?> ObserveShownLoot => _shownLoot;

    /// <summary>Where on the screen the last chest was opened.</summary>
    public Observable<Vector3?> OnChestOpened => _onChestOpened;

    /// <summary>Visible while there is loot that the player has not looked at.</summary>
    public Observable<CtaModel> ObserveLootCtaModel() => _newLootAdded.Select(static isNew => new CtaModel(isNew));

    /// <summary>The player opens the bag: whatever is still on its way belongs there.</summary>
    public Observable<Unit> ObserveBagOpened => _currentLootScreenVisible.Skip(1).Where(static isOpen => isOpen).AsUnitObservable();

    /// <summary>None while the bag is closed. What arrives together is put into the open bag together.</summary>
    public Observable<CurrentDungeonLootScreenModel?> ObserveCurrentLootScreenModel()
    {
        var changes = _onChestOpened.AsUnitObservable().Merge(_lootAdded.AsUnitObservable().ThrottleLastFrame(1));
        return _currentLootScreenVisible.CombineLatest(changes, (visible, _) => !visible ? null : new CurrentDungeonLootScreenModel
        {
            CurrentLoot = CreateLootEntries(),
            DismissClicked = () => _currentLootScreenVisible.Value = false,
        });
    }

    public void DungeonStarted(DungeonState state)
    {
        _chestsOpened = [];
        _offeredFinds = [];
        _currentLoot.Clear();
        _newLootAdded.Value = false;
        _currentLootScreenVisible.Value = false; // the last run may have been given up with the bag open
        _timesRevived = 0;
        _isPaid = false;
    }

    /// <summary>
    /// What the player can choose from in this room. The number of the run is noted for each, so that the next run has others, also on another
    /// evening.
    /// </summary>
    public List<Find> OfferFinds(EncounterConfig room, Party party, Treat[] treats, Sprite? lunch)
    {
        int run = _valueTrackerService.GetValue(TrackerKeyConstants.RunsWithFinds) + (_offeredFinds.Count == 0 ? 1 : 0);
        var finds = Finds.In(room, party, treats, lunch, _offeredFinds,
            name => run > 1 && _valueTrackerService.GetValue(TrackerKeyConstants.OfferFind + name) == run - 1);
        if (finds.Count > 0) Note(TrackerKeyConstants.RunsWithFinds);
        foreach (var find in finds) Note(TrackerKeyConstants.OfferFind + find.Name);
        return finds;

        void Note(string key) => _valueTrackerService.UpdateValue(key, run - _valueTrackerService.GetValue(key), updateSave: false);
    }

    /// <param name="loot">None once it is on its way into the bag.</param>
    public void ShowLoot(ShownLootModel? loot) => _shownLoot.Value = loot;

    /// <summary>
    /// What a piece of loot looks like that is on its way into the bag, with the bar that it moves. A quest's own counter hangs close by.
    /// In the very first run, which belongs to no world, nobody has heard of levels yet.
    /// </summary>
    public RewardItemModel Preview(ItemQuantity found)
    {
        var squad = _dungeonService.CurrentWorld == null ? [] : _partyService.LocalPlayerPartyValue?.Members ?? [];
        var tile = _rewardService.Preview(
            found, _currentLoot, [.. squad.Where(static member => member.Runs).Select(static member => member.Config)]);
        if (FindQuestFor(found.Item) != null) (tile.Use, tile.Goal) = (RewardItemModel.ForQuest, null);
        return tile;
    }

    public void ChestOpened(ChestConfig? chest, Vector3 screenPosition)
    {
        _openedChest.Publish(chest);
        if (chest != null) _chestsOpened.Add(chest.ChestID);
        _onChestOpened.Value = screenPosition;
    }

    public bool IsOpened(Guid chestID) => _chestsOpened.Contains(chestID);

    /// <param name="wasShown">The player has just read its card: the bag holds no news.</param>
    public void LootCollected(ItemQuantity item, bool wasShown = false)
    {
        _currentLoot[item.Item] = _currentLoot.GetValueOrDefault(item.Item) + item.Quantity;
        Vibrate();
        _queuedLootVibration++;
        TriggerLootVibration(ignoreQueue: false);
        _lootAdded.Publish(item);
        if (!wasShown && !_currentLootScreenVisible.Value) _newLootAdded.Value = true;
    }

    public void ShowCurrentLootScreen()
    {
        _shownLoot.Value?.TakeClicked(); // whoever looks for it in the bag would think it lost
        _newLootAdded.Value = false;
        _currentLootScreenVisible.Value = true;
    }

    public void Dispose() => _disposables.Dispose();

    private static int RewardPriority(Item item) => item.Type switch
    {
        ItemType.CharacterToken => 0,
        ItemType.Summon => 1,
        ItemType.PotionRecipe => 2,
        ItemType.PlayerXp => 3,
        ItemType.InventoryItem => 5,
        _ => int.MaxValue,
    };

    private List<LootEntryModel> CreateLootEntries() => [.. _currentLoot.OrderBy(static entry => RewardPriority(entry.Key))
        .Select(entry => new LootEntryModel(entry.Key, entry.Value, _rewardIconAssets, FindQuestFor(entry.Key)))];

    /// <summary>The run's quest, if it still asks for this.</summary>
    private RealmQuest? FindQuestFor(Item item) =>
        _dungeonService is { IsQuestOpen: true, ActiveRealmQuestProgress.Quest: { } quest } && quest.Collects(item) ? quest : null;

    /// <param name="ignoreQueue">Continues a running chain. Otherwise a chain begins, unless one is running.</param>
    private void TriggerLootVibration(bool ignoreQueue)
    {
        if (!ignoreQueue && _queuedLootVibration != 1) return;
        _vibrationTimer.Disposable = Observable.Timer(TimeSpan.FromSeconds(ignoreQueue ? _lootVibrationDelay : 0)).Subscribe(_ =>
        {
            Vibrate();
            if (--_queuedLootVibration > 0) TriggerLootVibration(ignoreQueue: true);
        });
    }

    private void Vibrate()
    {
        if (_lootVibrationDefinition != null) _hapticFeedbackService.Vibrate(_lootVibrationDefinition);
    }
}
