using Engine.Streams;
using R3;
using Talvik.Common.Streams;
using Talvik.Generation;
using Talvik.Inventory;
using Talvik.Player;
using Talvik.Roster;
using Talvik.Run;
using Talvik.Saves;

namespace Talvik.Worlds;

/// <summary>Which worlds are open. They open one at a time, in their order, as the player's level allows.</summary>
public sealed class WorldService(
    WorldDefinitionDatabase worldDefinitionDatabase, DungeonService dungeonService, IPlayerService playerService, SaveService saveService,
    CharacterService characterService) : ISaveHandler, IDisposable
{
    private readonly OrderedDictionary<WorldDefinition, WorldState> _worldStates = [];
    private readonly Event<WorldDefinition> _stateChanged = new();
    private readonly CompositeDisposable _disposables = [];

    /// <summary>A new table of all worlds, in the order of the data base.</summary>
    public Dictionary<WorldDefinition, WorldState> WorldStates => Worlds.ToDictionary(static world => world, GetWorldState);

    /// <summary>None when all worlds are open.</summary>
    public WorldDefinition? NextWorld => Worlds.Where(world => GetWorldState(world).Locked).MinBy(static world => world.Order);

    /// <summary>Where "Play" leads: to a world that opens now, or else to where the story goes on.</summary>
    public DungeonInstanceDefinition? NextRealm =>
        NextWorld is { DungeonDefinition: { } realm } next && next.PlayerLevelRequired <= playerService.PlayerLevel
            ? realm : StoryWorld?.DungeonDefinition ?? dungeonService.CurrentDungeon;

    /// <summary>
    /// The world that was chosen last: students can be found anywhere. Once all are home the clock is what matters, and a world that has no
    /// piece of it left gives way to the one that pays the next piece soonest.
    /// </summary>
    public WorldDefinition? StoryWorld
    {
        get
        {
            var last = dungeonService.CurrentWorld;
            if (characterService.FindMissing().Count > 0 || FindNextPiece(last?.DungeonDefinition) != null) return last;
            return OpenWorlds().Where(world => FindNextPiece(world.DungeonDefinition) != null)
                .MinBy(world => FindNextPiece(world.DungeonDefinition)?.Quests) ?? last;
        }
    }

    private List<WorldDefinition> Worlds => worldDefinitionDatabase.GetAllContents();
    private Observable<Unit> AnyChange => _stateChanged.AsUnitObservable().Prepend(Unit.Default);

    public WorldState GetWorldState(WorldDefinition world) => _worldStates.GetValueOrDefault(world, WorldState.Default);

    /// <summary>Which piece of the clock a realm still pays, and after how many quests. None if it has none left.</summary>
    public (InventoryItemDefinition Piece, int Quests)? FindNextPiece(DungeonInstanceDefinition? realm)
    {
        int level = dungeonService.GetDungeonState(realm).EvolutionLevel;
        foreach (var (ahead, data) in (realm?.DungeonDefinition.EvolutionLevels ?? []).Skip(level).Index())
        {
            var prizes = data.Quest?.Rewards.Select(static reward => reward.Item) ?? [];
            if (prizes.FirstOrDefault(static prize => prize?.Type == InventoryItemType.Items) is { } piece) return (piece, ahead + 1);
        }
        return null;
    }

    public Observable<WorldState> ObserveWorldState(WorldDefinition world) =>
        _stateChanged.Follow(world, GetWorldState);

    public Observable<Dictionary<WorldDefinition, WorldState>> ObserveWorldStates() => AnyChange.Select(_ => WorldStates);

    public Observable<WorldDefinition?> ObserveNextWorld() =>
        worldDefinitionDatabase.ObserveContents.CombineLatest(AnyChange, (_, _) => NextWorld).DistinctUntilChanged();

    public bool UnlockWorld(WorldDefinition world, bool updateSave)
    {
        if (world != NextWorld || playerService.PlayerLevel < world.PlayerLevelRequired) return false;
        Store(world, locked: false);
        if (updateSave) Save();
        return true;
    }

    /// <summary>Also takes the player's levels away, for the worlds would open again at once.</summary>
    public void DebugLockWorlds()
    {
        playerService.DebugModifyPlayerLevel(-playerService.PlayerLevel);
        foreach (var world in OpenWorlds().FindAll(static world => world.PlayerLevelRequired > 0)) Store(world, locked: true);
        Save();
    }

    public void GetSaveData(SaveData saveData) => saveData.Worlds = new WorldsSaveData
    {
        WorldStates = [.. _worldStates.Select(static entry => new WorldStateSaveData { Id = entry.Key.ID, Locked = entry.Value.Locked })],
    };

    /// <summary>Restores once: going back to the record when the backend changes a realm would lock what was opened since.</summary>
    public Observable<Unit> LoadSaveData(SaveData? saveData)
    {
        _worldStates.Clear();
        foreach (var saved in saveData?.Worlds?.WorldStates ?? [])
            if (Worlds.Find(world => world.ID == saved.Id) is { } world) _worldStates[world] = new WorldState(saved.Locked);
        int playerLevel = saveData?.Player?.Level ?? 0;
        foreach (var world in Worlds)
        {
            if (world.PlayerLevelRequired <= 0) _worldStates[world] = new WorldState(Locked: false);
            else if (world.PlayerLevelRequired > playerLevel && !GetWorldState(world).Locked) _worldStates.Remove(world);
        }
        foreach (var world in _worldStates.Keys.ToList()) _stateChanged.Publish(world);
        var latest = OpenWorlds().Where(static world => world.DungeonDefinition != null).MaxBy(static world => world.Order);
        dungeonService.SetCurrentLevel(latest?.DungeonDefinition, latest);
        return Observable.Return(Unit.Default);
    }

    public void Dispose() => _disposables.Dispose();

    private List<WorldDefinition> OpenWorlds() =>
        [.. _worldStates.Where(static entry => !entry.Value.Locked).Select(static entry => entry.Key)];

    private void Store(WorldDefinition world, bool locked)
    {
        _worldStates[world] = new WorldState(locked);
        _stateChanged.Publish(world);
    }

    private void Save() => _disposables.Add(saveService.Save().Subscribe());
}
