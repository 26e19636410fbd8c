using Engine.Injection;
using Engine.Loop;
using Engine.Objects;
using Engine.Streams;
using R3;
using Talvik.Chests;
using Talvik.Common.Objects;
using Talvik.Counters;
using Talvik.Fight;
using Talvik.Map;
using Talvik.Run;

namespace Talvik.Encounters;

/// <summary>Holds the room that the party is in, and publishes each step of it. The room loop decides their order.</summary>
public sealed class EncounterService(ValueTrackerService valueTrackerService)
{
    [Inject(Optional = true)] private readonly ChestService? _chestService;
    [Inject(Optional = true)] private readonly CombatService? _combatService;
    [Inject(Optional = true)] private readonly DefeatService? _defeatService;
    [Inject(Optional = true)] private readonly DungeonService? _dungeonService;

    private readonly CurrentValue<EncounterConfig?> _currentEncounter = new(null), _baseEncounter = new(null);
    private readonly Event<Unit> _encounterLoadingComplete = new(), _encounterPartyInitialised = new(), _encounterComplete = new();
    private readonly Event<Unit> _eventStart = new(), _portalInEvent = new(), _portalOutEvent = new(), _encounterEffectTriggered = new();
    private readonly CurrentValue<bool> _eventComplete = new(false), _inEvent = new(true);
    private readonly CurrentValue<Transform?> _spawnTransform = new(null);
    private readonly List<EncounterConfig> _completedEncounters = [];
    private readonly Event<bool> _activeEncounterSceneToggle = new();
    private readonly Event<EncounterConfig> _encounterRoomComplete = new();
    private readonly CurrentValue<int> _lootItemsInScene = new(0);

    public Observable<EncounterConfig?> CurrentEncounter => _currentEncounter;
    public EncounterConfig? CurrentEncounterValue => _currentEncounter.Value;

    /// <summary>The first room of the run.</summary>
    public Observable<EncounterConfig?> BaseEncounter => _baseEncounter;
    public EncounterConfig? BaseEncounterValue => _baseEncounter.Value;
    public Guid EncounterID => Current.ID;

    /// <summary>A fight goes on: abilities may be cast. Also true before the first room, so that they work where there are none.</summary>
    public bool InEvent => _inEvent.Value;
    public Observable<bool> ObserveInEvent => _inEvent;
    public Observable<Unit> ObserveEventStart => _eventStart;

    /// <summary>The fight of this room is over. Where there are foes, <see cref="CombatEventSpawner.CombatEnded"/> decides it.</summary>
    public Observable<bool> ObserveEventComplete => _eventComplete;
    public bool IsEventComplete => _eventComplete.Value;

    public Observable<Unit> EncounterLoadingComplete => _encounterLoadingComplete;

    /// <summary>The party stands at the entrance.</summary>
    public Observable<Unit> ObserveEncounterPartyInitialised => _encounterPartyInitialised;

    /// <summary>When that was last, in seconds of play.</summary>
    public double ArrivedAt { get; private set; } = double.NegativeInfinity;

    /// <summary>The last room of the run is done.</summary>
    public Observable<Unit> ObserveEncounterComplete => _encounterComplete;

    /// <summary>Any room is done.</summary>
    public Observable<EncounterConfig> ObserveEncounterRoomComplete => _encounterRoomComplete;

    /// <summary>Where the party enters.</summary>
    public Observable<Transform?> ObserveSpawnPosition => _spawnTransform;

    /// <summary>The spawn point; none once its room is unloaded.</summary>
    public Transform? SpawnPositionValue => _spawnTransform.Value.Exists() ? _spawnTransform.Value : null;

    /// <summary>Shows and hides the rooms.</summary>
    public Observable<bool> ObserveActiveEncounterSceneToggle => _activeEncounterSceneToggle;
    public Observable<Unit> ObserveEncounterEffectTriggered => _encounterEffectTriggered;

    /// <summary>The number of loot objects that are still in the room.</summary>
    public Observable<int> LootItemsInScene => _lootItemsInScene;
    public int LootItemsInSceneValue => _lootItemsInScene.Value;

    /// <summary>The party comes out of a portal, or leaves through one.</summary>
    public Observable<Unit> ObservePortalInEvent => _portalInEvent;
    public Observable<Unit> ObservePortalOutEvent => _portalOutEvent;

    private EncounterConfig Current => CurrentEncounterValue ?? throw new InvalidOperationException("The party is in no room.");

    /// <summary>All chests of the room and of those behind it.</summary>
    public static void GetEncounterChestConfigs(EncounterConfig encounter, List<ChestConfig> chests)
    {
        if (encounter.HasReward) chests.Add(new ChestConfig(encounter.ID, encounter.EncounterReward.Loot ?? []));
        foreach (var next in encounter.Transitions) GetEncounterChestConfigs(next, chests);
    }

    /// <summary>The party goes on to another room.</summary>
    /// <param name="startNewEncounter">The room is the first of a new run.</param>
    public void SetEncounter(EncounterConfig? config, bool startNewEncounter)
    {
        if (startNewEncounter)
        {
            _baseEncounter.Value = config;
            _completedEncounters.Clear();
        }
        else Leave(Current);
        SetEventCompletion(false);
        _currentEncounter.Value = config;
    }

    /// <summary>The fight begins. Where there is none it is over at once.</summary>
    public void TriggerEvent()
    {
        if (CurrentEncounterValue is not { } room) return;
        if (room.Event == null)
        {
            SetEventCompletion(true);
            return;
        }
        _combatService?.MeasureFoes(room.PowerLevel, room.Boldness, room.Pairs, room.IsGentle, room.ThreatLevel, room.Event.Breath);
        _defeatService?.FightBegins();
        foreach (string foe in room.Event.AllEnemies().Select(static foe => foe.Name).Distinct())
            valueTrackerService.UpdateValue(TrackerKeyConstants.MeetFoe + foe, 1, updateSave: false);
        _eventStart.Publish(Unit.Default);
        _combatService?.KeepFightersApart(true);
        _inEvent.Value = true;
    }

    public void ClearEvent()
    {
        _combatService?.KeepFightersApart(false);
        _inEvent.Value = false;
    }

    public void SetEventCompletion(bool complete) => _eventComplete.Value = complete;

    public void SetEncounterComplete()
    {
        _encounterRoomComplete.Publish(Current);
        _encounterComplete.Publish(Unit.Default);
    }

    public void SetEncounterLoadingComplete() => _encounterLoadingComplete.Publish(Unit.Default);

    public void SetEncounterPartyInitialised()
    {
        ArrivedAt = GameTime.Seconds;
        _encounterPartyInitialised.Publish(Unit.Default);
    }

    /// <param name="firstSpawnNodeCallback">Called at once in the first room of a run.</param>
    public void RegisterSpawnPoint(Transform? spawnPoint, Action? firstSpawnNodeCallback)
    {
        _spawnTransform.Value = spawnPoint;
        if (CurrentEncounterValue == BaseEncounterValue) firstSpawnNodeCallback?.Invoke();
    }

    public void TriggerPortalInEvent() => _portalInEvent.Publish(Unit.Default);

    public void TriggerPortalOutEvent() => _portalOutEvent.Publish(Unit.Default);

    public void ToggleActiveEncounterScene(bool active) => _activeEncounterSceneToggle.Publish(active);

    public void TriggerEncounterEffect() => _encounterEffectTriggered.Publish(Unit.Default);

    public void ModifyLootAmountInScene(int change) => _lootItemsInScene.Value = Math.Max(0, LootItemsInSceneValue + change);

    public void WipeLootAmount() => _lootItemsInScene.Value = 0;

    /// <summary>The room's power is shared among the slots for foes, empty ones too.</summary>
    public int GetEnemyPowerLevel() => Current.EnemiesCount() is > 0 and var count ? Current.PowerLevel / count : 0;

    public int GetTrapPowerLevel() => GetEnemyPowerLevel();

    /// <summary>The map of the run, anew whenever the party enters a room.</summary>
    public Observable<EncounterMapModel> CreateEncounterMapModel() => _baseEncounter.CombineLatest(_currentEncounter,
        _dungeonService?.ObserveQuestOpen() ?? Observable.Return(false), (first, current, isQuestOpen) => first == null || current == null
            ? new EncounterMapModel()
            : new EncounterMapBuilder(current, _completedEncounters, isQuestOpen, id => _chestService?.IsOpened(id) == true).Build(first));

    private void Leave(EncounterConfig room)
    {
        _encounterRoomComplete.Publish(room);
        _completedEncounters.Add(room);
        valueTrackerService.UpdateValue(TrackerKeyConstants.CompleteRoom + room.Type, 1);
        valueTrackerService.UpdateValue(TrackerKeyConstants.CompleteRoom + TrackerKeyConstants.Any, 1);
    }
}
