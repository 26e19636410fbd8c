/*
 * Keeps one state for each hero of the config database and tells observers when it changes.
 * Progress methods build a new state and hand it to Change, which stores and announces it; Upgrade
 * also raises the upgrade event, which feeds the counters. Initialize has to run before remote
 * config, counting and the usual defence take effect, and Dispose ends those subscriptions.
 * Loading a save first resets the roster and then lays the saved entries over it. Stored health is
 * written without an announcement.
 */
using Engine.Injection;
using Engine.Streams;
using R3;
using Talvik.Abilities;
using Talvik.Common.Services;
using Talvik.Common.Streams;
using Talvik.Counters;
using Talvik.Entities;
using Talvik.Inventory;
using Talvik.Parties;
using Talvik.RemoteConfig;
using Talvik.Saves;

namespace Talvik.Roster;

/// <summary>The roster: the player's progress with each hero, and which heroes are in the scene.</summary>
public sealed partial class CharacterService : ISaveHandler, IInitializable, IDisposable
{
    public const string UnknownName = "???";

    /// <summary>
    /// ResetState gives each hero of the database an entry, locked ones too, so State looks up
    /// without a check and throws for a hero from elsewhere. The order is that of the database.
    /// </summary>
    private readonly OrderedDictionary<CharacterConfig, CharacterState> _characterStates = [];
    private readonly Event<CharacterConfig> _stateChanged = new();
    private readonly Event<(CharacterConfig Character, CharacterState State, CharacterStateChangeType Type)> _onCharacterUpgraded = new();
    private readonly CurrentValue<CharacterConfig?> _upgradeScreenCharacter = new(null);
    private readonly CurrentValue<List<Character>> _spawnedCharacters = new([]);
    private readonly CompositeDisposable _disposables = [];
    private readonly CharacterConfigDB _characterConfigDB;
    private readonly List<CharacterConfig> _initialUnlockedCharacters;

    [Inject] private readonly IRemoteConfigProvider _remoteConfigProvider = null!;
    [Inject] private readonly SaveService _saveService = null!;
    [Inject] private readonly InventoryService _inventoryService = null!;
    [Inject] private readonly ValueTrackerService _valueTrackerService = null!;

    public CharacterService(CharacterConfigDB characterConfigDB, List<CharacterConfig> initialUnlockedCharacters)
    {
        _characterConfigDB = characterConfigDB.Instantiate();
        _initialUnlockedCharacters = initialUnlockedCharacters;
        // Needs both fields above. It fills the roster at once, so State works before any save is
        // loaded.
        ResetState();
    }

    public IReadOnlyDictionary<CharacterConfig, CharacterState> AllStates => _characterStates;
    public List<CharacterConfig> AllCharacters => [.. _characterStates.Keys];
    public List<CharacterConfig> UnlockedCharacters => AllCharacters.FindAll(character => State(character).Unlocked);
    public List<CharacterConfig> LevelUpCharacters => AllCharacters.FindAll(CanLevelUpCharacter);
    public List<CharacterConfig> RankUpCharacters => AllCharacters.FindAll(CanRankUpCharacter);

    /// <summary>Who got most of the tokens that came last. Nobody after a start of the game.</summary>
    public CharacterConfig? LastHelped { get; set; }

    /// <summary>The heroes that are in the scene now. The list instance never changes.</summary>
    public List<Character> SpawnedCharacters => _spawnedCharacters.Value;

    public CharacterConfig? CharacterConfig(string id) => _characterConfigDB.GetConfig(id);

    public CharacterState State(CharacterConfig character) => _characterStates[character];

    public Observable<CharacterState> ObserveState(CharacterConfig character) =>
        _stateChanged.Follow(character, State);

    public Observable<IReadOnlyDictionary<CharacterConfig, CharacterState>> ObserveAllStates() => AnyChange().Select(_ => AllStates);

    public Observable<List<CharacterConfig>> ObserveUnlockedCharacters() => AnyChange().Select(_ => UnlockedCharacters);

    /// <summary>
    /// Whether a level can be paid for depends on the items held, so the list must also be worked
    /// out again when only the inventory changes.
    /// </summary>
    public Observable<List<CharacterConfig>> ObserveLevelUpCharacters() =>
        AnyChange().CombineLatest(_inventoryService.ObserveItemChange(), (_, _) => LevelUpCharacters);

    public Observable<List<CharacterConfig>> ObserveRankUpCharacters() =>
        AnyChange().CombineLatest(_inventoryService.ObserveItemChange(), (_, _) => RankUpCharacters);

    public Observable<List<Character>> ObserveSpawnedCharacters() => _spawnedCharacters;

    /// <summary>Unlocks, level-ups and rank-ups that the player has earned.</summary>
    public Observable<(CharacterConfig Character, CharacterState State, CharacterStateChangeType Type)> OnCharacterUpgraded() =>
        _onCharacterUpgraded;

    /// <summary>The hero whose page is open, or none.</summary>
    public Observable<CharacterConfig?> ObserveUpgradeScreenCharacterConfig() => _upgradeScreenCharacter;

    public void ShowUpgradeScreen(CharacterConfig character) => _upgradeScreenCharacter.Value = character;

    public void RegisterCharacter(Character character)
    {
        if (SpawnedCharacters.Contains(character)) return;
        SpawnedCharacters.Add(character);
        // Editing the list raises nothing by itself, so the same instance is assigned again to
        // reach the observers.
        _spawnedCharacters.Value = SpawnedCharacters;
    }

    public void UnregisterCharacter(Character character)
    {
        if (SpawnedCharacters.Remove(character)) _spawnedCharacters.Value = SpawnedCharacters;
    }

    /// <summary>Stores each member's health for the next room. Guests, who are not in the roster, are skipped.</summary>
    public void StorePartyData(Party party)
    {
        // Writes past Change, so observers of a hero's state are not told about health.
        foreach (var member in party.Members)
            if (_characterStates.TryGetValue(member.Config, out var state))
                _characterStates[member.Config] = state with { Health = member.Stats.Health };
        _saveService.Save();
    }

    /// <summary>Forgets all stored health, so that every hero next appears with full health.</summary>
    public void ResetCharacterHealth()
    {
        // AllCharacters is a copy of the keys, so the dictionary can be written to during the
        // loop.
        foreach (var character in AllCharacters) _characterStates[character] = State(character) with { Health = null };
        _saveService.Save();
    }

    public void Initialize()
    {
        _disposables.Add(_remoteConfigProvider.ObserveConfig.Subscribe(card =>
        {
            foreach (var (id, changes) in card?.Characters ?? []) _characterConfigDB.ApplyCharacterRemoteConfig(id, changes);
        }));
        // Only changes made through Upgrade arrive here. Free unlocks, catching up, debug changes
        // and loading use other ways and are not counted.
        _disposables.Add(_onCharacterUpgraded.Subscribe(upgrade => Count(upgrade.Character, upgrade.Type)));
        _disposables.Add(_configService.ObserveConfig<AbilityDisplayConfig>()
            .Subscribe(display => _usualDefence = display.DefaultDefenseValue));
    }

    /// <summary>
    /// Puts a new object into the save, so whatever Characters held before is lost;
    /// CharacterSortFilterService must therefore add its part later. Missing health is saved as a
    /// false flag with 0, which keeps it apart from a stored health of 0.
    /// </summary>
    public void GetSaveData(SaveData saveData) => saveData.Characters = new CharacterSaveData
    {
        CharacterStates = [.. _characterStates.Select(known => new CharacterStateSaveData
        {
            ConfigId = known.Key.Id,
            Unlocked = known.Value.Unlocked,
            Level = known.Value.Level,
            Rank = known.Value.Rank,
            Tokens = known.Value.Tokens,
            HasHealthValue = known.Value.Health.HasValue,
            Health = known.Value.Health ?? 0,
        })],
    };

    public Observable<Unit> LoadSaveData(SaveData? saveData)
    {
        // Heroes without a saved entry must end at their defaults and not keep what they had
        // before the load.
        ResetState();
        if (saveData?.Characters?.CharacterStates is { } saved)
        {
            foreach (var character in AllCharacters)
            {
                // Matched by id, and the first of several equal entries counts. Entries whose id
                // no hero has are passed over.
                if (saved.Find(entry => entry.ConfigId == character.Id) is { } entry)
                    _characterStates[character] = Restore(character, entry);
                // Heroes without an entry are announced too, since the reset may have changed
                // them.
                _stateChanged.Publish(character);
            }
        }
        return Observable.Return(Unit.Default);
    }

    public void Dispose() => _disposables.Dispose();

    /// <summary>
    /// The tables may have become shorter since the game was saved, and the file may hold anything. Levels that a rank allowed then are kept.
    /// </summary>
    private static CharacterState Restore(CharacterConfig character, CharacterStateSaveData saved)
    {
        // With a last rank of 5, a saved 7 becomes 5 and -1 becomes 0. MaxRank is at least 0, so
        // Clamp never gets a maximum below its minimum. The level is held to the level table and
        // not to the rank's cap: level 30 stays even if the rank now allows 25.
        int rank = Math.Clamp(saved.Rank, 0, MaxRank(character));
        return new CharacterState
        {
            Unlocked = saved.Unlocked,
            Rank = rank,
            Level = Math.Clamp(saved.Level, 0, MaxLevel(character)),
            Tokens = Math.Max(0, saved.Tokens),
            Health = saved.HasHealthValue ? saved.Health : null,
        };
    }

    private void ResetState()
    {
        LastHelped = null;
        _characterStates.Clear();
        foreach (var character in _characterConfigDB.GetAllConfigs())
            _characterStates[character] = _initialUnlockedCharacters.Contains(character)
                ? CharacterState.DefaultUnlocked
                : CharacterState.Default;
    }

    /// <summary>
    /// The prepended value makes each observer get the present roster on subscribing, before
    /// anything has changed.
    /// </summary>
    private Observable<Unit> AnyChange() => _stateChanged.AsUnitObservable().Prepend(Unit.Default);

    /// <summary>
    /// Stores before it publishes, because the event carries only the hero and observers read the
    /// state back through State. Saving is left to the caller.
    /// </summary>
    private void Change(CharacterConfig character, CharacterState state)
    {
        _characterStates[character] = state;
        _stateChanged.Publish(character);
    }

    private void Count(CharacterConfig character, CharacterStateChangeType type)
    {
        if (type == CharacterStateChangeType.Unlock) return;
        string prefix = type == CharacterStateChangeType.LevelUp ? TrackerKeyConstants.LevelUp : TrackerKeyConstants.RankUp;
        // One level-up adds 1 to as many as four counters: those of the hero's type, rarity and
        // role, and the one for any hero. A missing type or rarity is skipped.
        foreach (string? kind in (string?[])[character.StatsConfig?.Type?.Name, character.Rarity?.Name, character.Role.ToString(),
            TrackerKeyConstants.Any])
            if (kind != null) _valueTrackerService.UpdateValue(prefix + kind, 1);
    }
}
