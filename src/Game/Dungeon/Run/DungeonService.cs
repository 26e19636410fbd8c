using Engine.Streams;
using R3;
using Talvik.Generation;
using Talvik.Worlds;

namespace Talvik.Run;

// STAND-IN: the player's progress in each realm, and the run under way with its quest and its time
public sealed class DungeonService
{
    private readonly CurrentValue<(DungeonInstanceDefinition? Realm, WorldDefinition? World)> _currentDungeon = new(default);
    private readonly Event<(DungeonInstanceDefinition? Realm, DungeonProgress Progress)> _onDungeonUpdated = new();

    public DungeonInstanceDefinition? CurrentDungeon => _currentDungeon.Value.Realm;
    public WorldDefinition? CurrentWorld => _currentDungeon.Value.World;
    public float DungeonPlayTime => 0;
    public Observable<(DungeonInstanceDefinition? Realm, DungeonProgress Progress)> OnDungeonUpdated => _onDungeonUpdated;

    public Observable<(DungeonInstanceDefinition? Realm, WorldDefinition? World)> ObserveCurrentLevel() => _currentDungeon;

    public Observable<DungeonInstanceDefinition?> ObserveCurrentDungeon() => _currentDungeon.Select(static level => level.Realm);

    public void SetCurrentLevel(DungeonInstanceDefinition? realm, WorldDefinition? world) => _currentDungeon.Value = (realm, world);

    public DungeonState GetDungeonState(DungeonInstanceDefinition? realm) => default;

    public void DungeonStarted(DungeonInstanceDefinition? realm) => _onDungeonUpdated.Publish((realm, DungeonProgress.Start));

    public void DungeonFinished(bool cleared) => _onDungeonUpdated.Publish((CurrentDungeon, cleared ? DungeonProgress.Cleared : DungeonProgress.Failed));

    public void StartDungeonTimer() { }
    public void StopDungeonTimer() { }
    public void ResumeDungeonTimer() { }
    public void PartyRevived() => _onDungeonUpdated.Publish((CurrentDungeon, DungeonProgress.Revive));
}

public record struct DungeonState
{
    /// <summary>The level that the player has raised the realm to.</summary>
    public int EvolutionLevel;
}
