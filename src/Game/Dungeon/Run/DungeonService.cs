using Engine.Injection;
using Engine.Streams;
using R3;
using Talvik.Common.Services;
using Talvik.Common.Streams;
using Talvik.Counters;
using Talvik.Generation;
using Talvik.Inventory;
using Talvik.Loot;
using Talvik.Quests;
using Talvik.Rewards;
using Talvik.Saves;
using Talvik.Squad;
using Talvik.Time;
using Talvik.Worlds;

namespace Talvik.Run;

/// <summary>The player's progress in each realm, the realm that is chosen, and the run under way.</summary>
public sealed partial class DungeonService : ISaveHandler, ITickable, IDisposable
{
    private readonly CurrentValue<(DungeonInstanceDefinition? Realm, WorldDefinition? World)> _currentDungeon = new(default);
    private readonly OrderedDictionary<DungeonInstanceDefinition, DungeonState> _dungeonsStates = [];
    private readonly Event<DungeonInstanceDefinition> _stateChanged = new(), _pendingWorldLevelUp = new();
    private readonly CurrentValue<bool> _isTellingLevelUp = new(false);
    private readonly WorldDefinitionDatabase _worldDefinitionDatabase;
    private readonly CompositeDisposable _disposables = [];
    private (DungeonInstanceDefinition? Realm, WorldDefinition? World) _lastChoice;

    [Inject] private readonly RewardService _rewardService = null!;
    [Inject] private readonly DungeonThemeService _dungeonThemeService = null!;
    [Inject] private readonly SquadService _squadService = null!;
    [Inject] private readonly TimeService _timeService = null!;
    [Inject] private readonly SaveService _saveService = null!;
    [Inject] private readonly ValueTrackerService _valueTrackerService = null!;

    public DungeonService(WorldDefinitionDatabase worldDefinitionDatabase)
    {
        _worldDefinitionDatabase = worldDefinitionDatabase;
        _disposables.Add(worldDefinitionDatabase.ObserveContents.Subscribe(worlds =>
        {
            var first = worlds.Where(static world => world.DungeonDefinition != null).MinBy(static world => world.Order);
            SetCurrentLevel(first?.DungeonDefinition, first);
        }));
    }

    /// <summary>The realm that was chosen last. It stays set between runs.</summary>
    public DungeonInstanceDefinition? CurrentDungeon => CurrentLevel.Realm;
    public WorldDefinition? CurrentWorld => CurrentLevel.World;
    public (DungeonInstanceDefinition? Realm, WorldDefinition? World) CurrentLevel => _currentDungeon.Value;

    /// <summary>Whether the story has begun this run, in which players learn to fight, and nobody has chosen it.</summary>
    public bool IsToldByStory => CurrentLevel is { Realm: not null, World: null };

    public Observable<(DungeonInstanceDefinition? Realm, WorldDefinition? World)> ObserveCurrentLevel() => _currentDungeon;
    public Observable<DungeonInstanceDefinition?> ObserveCurrentDungeon() => _currentDungeon.Select(static level => level.Realm);
    public Observable<WorldDefinition?> ObserveCurrentWorld() => _currentDungeon.Select(static level => level.World);

    /// <param name="world">
    /// None for a run that the story begins. When that is over, the realm that was chosen before is the current one again.
    /// </param>
    public void SetCurrentLevel(DungeonInstanceDefinition? realm, WorldDefinition? world)
    {
        if (world != null) _lastChoice = (realm, world);
        _currentDungeon.Value = (realm, world);
    }

    public DungeonState GetDungeonState(DungeonInstanceDefinition? realm) =>
        realm != null && _dungeonsStates.TryGetValue(realm, out var state) ? state : DungeonState.Default;

    public Observable<DungeonState> ObserveDungeonState(DungeonInstanceDefinition realm) =>
        _stateChanged.Follow(realm, GetDungeonState);

    public Observable<IReadOnlyDictionary<DungeonInstanceDefinition, DungeonState>> ObserveDungeonStates() =>
        _stateChanged.AsUnitObservable().Prepend(Unit.Default)
            .Select(IReadOnlyDictionary<DungeonInstanceDefinition, DungeonState> (_) => _dungeonsStates);

    /// <summary>A realm has risen a level, and the player has put the quest's rewards away.</summary>
    public Observable<DungeonInstanceDefinition> ObservePendingWorldLevelUp() => _pendingWorldLevelUp;

    /// <summary>True while the screen tells of it.</summary>
    public Observable<bool> ObserveTellingLevelUp() => _isTellingLevelUp;

    public void SetTellingLevelUp(bool telling) => _isTellingLevelUp.Value = telling;

    /// <summary>The quest of the realm's level; none once the last one is claimed.</summary>
    public RealmQuest? GetCurrentQuest(DungeonInstanceDefinition? realm) =>
        realm?.DungeonDefinition.GetEvolutionLevelData(GetDungeonState(realm).EvolutionLevel)?.Quest;

    public bool CanClaimRealmQuest(DungeonInstanceDefinition? realm) =>
        GetDungeonState(realm).QuestProgress >= GetCurrentQuest(realm)?.TargetValue;

    /// <summary>Pays a fulfilled quest and raises the realm to its next level.</summary>
    /// <param name="callback">Called when the player has left the screen of the rewards.</param>
    public bool ClaimRealmQuest(DungeonInstanceDefinition realm, Action? callback)
    {
        if (HandIn(realm) is not { } quest) return false;
        _rewardService.ShowRewardsScreen(Award(quest), cleared: true, hideOnComplete: true, showIfEmpty: false, () =>
        {
            callback?.Invoke();
            if (GetCurrentQuest(realm) != null) _pendingWorldLevelUp.Publish(realm);
        }, reason: TellDone(quest, realm));
        return true;
    }

    /// <summary>Takes a fulfilled quest in and raises the realm to its next level. Its rewards are left to the caller.</summary>
    /// <returns>None while there is no fulfilled quest.</returns>
    public RealmQuest? HandIn(DungeonInstanceDefinition realm)
    {
        if (!CanClaimRealmQuest(realm)) return null;
        var quest = GetCurrentQuest(realm);
        var state = GetDungeonState(realm);
        ChangeLevel(realm, state.EvolutionLevel + 1, state.LastSeenEvolutionLevel);
        return quest;
    }

    /// <summary>What has been done for the rewards of a quest just handed in. The side path that it promised is named too.</summary>
    public string TellDone(RealmQuest quest, DungeonInstanceDefinition realm)
    {
        var opened = FindNewPath(realm);
        return $"Quest done: {quest.QuestObjectiveText}{(opened == null ? "" : $". New side path: {opened.Name}")}";
    }

    /// <summary>The side path that the realm's present level has opened, if any.</summary>
    public DungeonTheme? FindNewPath(DungeonInstanceDefinition realm)
    {
        int level = GetDungeonState(realm).EvolutionLevel;
        return _dungeonThemeService.GetLinkedThemes(realm.DungeonDefinition.Theme).FirstOrDefault(path => path.EvolutionLevelRequired == level);
    }

    public void MarkQuestsAsSeen(IEnumerable<DungeonInstanceDefinition> realms)
    {
        var unseen = realms.Where(realm => GetDungeonState(realm).NewQuest).ToList();
        foreach (var realm in unseen) Store(realm, GetDungeonState(realm) with { NewQuest = false });
        if (unseen.Count > 0) _saveService.Save();
    }

    public void SetLastSeenEvolutionLevel(DungeonInstanceDefinition realm, int level)
    {
        var state = GetDungeonState(realm);
        if (state.LastSeenEvolutionLevel < level) Store(realm, state with { LastSeenEvolutionLevel = level });
    }

    /// <summary>Changes what clearing the current realm pays, until the game is closed.</summary>
    public void OverrideDungeonRewards(LootTableDefinition? lootTable)
    {
        CurrentDungeon?.CompletionRewards = lootTable;
        _currentDungeon.Value = CurrentLevel;
    }

    public void Dispose()
    {
        _disposables.Dispose();
        _activeQuestDisposables.Dispose();
    }

    private ItemsAwarded Award(RealmQuest quest) =>
        _rewardService.AwardItems(quest.Rewards.Select(static reward => new ItemQuantity(reward)), updateSave: true);

    private void ChangeLevel(DungeonInstanceDefinition realm, int level, int lastSeenLevel)
    {
        ClearGeneratedLevel(realm);
        Store(realm, DungeonState.Default with
        {
            TimesCompleted = GetDungeonState(realm).TimesCompleted,
            EvolutionLevel = level,
            LastSeenEvolutionLevel = lastSeenLevel,
        });
    }

    private void Store(DungeonInstanceDefinition realm, DungeonState state)
    {
        _dungeonsStates[realm] = state;
        _stateChanged.Publish(realm);
    }
}
