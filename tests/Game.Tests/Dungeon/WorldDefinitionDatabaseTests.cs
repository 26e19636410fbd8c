/*
 * Checks that an instantiated world database publishes its contents anew when the backend delivers
 * a data card, with the card's dungeon values laid over the authored ones.
 */
using Engine.Streams;
using R3;
using Talvik.Generation;
using Talvik.RemoteConfig;
using Talvik.Worlds;

namespace Game.Tests.Dungeon;

public class WorldDefinitionDatabaseTests
{
    [Fact]
    public void Realms_follow_what_the_backend_changes()
    {
        var rooms = new DungeonDefinition { MinBranches = 1, MaxBranches = 3 };
        var crypt = new WorldDefinition { ID = "crypt", DungeonDefinition = new DungeonInstanceDefinition { DungeonDefinition = rooms } };
        var authored = new WorldDefinitionDatabase().With("contents", new List<WorldDefinition> { new() { ID = "closed" }, crypt });
        var backend = new Changes();
        using var worlds = authored.Instantiate(backend);
        var heard = new List<int>();
        worlds.ObserveContents.Subscribe(all => heard.Add(all[1].DungeonDefinition!.DungeonDefinition!.MinBranches));

        var change = new DungeonRemoteConfig { MinBranches = 2, MinBranchPowerLevel = 9 };
        // One card gives one new value, 2 after the authored 1. It also names a world without a
        // dungeon and one that does not exist, which must neither throw nor publish more.
        backend.Card.Value = new DataCard { Dungeons = new() { ["crypt"] = change, ["closed"] = change, ["gone"] = change } };
        Assert.Equal([1, 2], heard);
        // The card sets no maximum, and the authored object must come through unchanged.
        Assert.Equal(3, rooms.MaxBranches);
    }

    private sealed class Changes : IRemoteConfigProvider
    {
        public CurrentValue<DataCard?> Card { get; } = new(null);
        public Observable<DataCard?> ObserveConfig => Card;
        public Observable<Unit> RefreshConfig(Action? onError) => Observable.Empty<Unit>();
    }
}
