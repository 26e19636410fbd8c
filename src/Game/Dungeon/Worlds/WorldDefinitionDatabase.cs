using Engine.Streams;
using R3;
using Talvik.Common.Data;
using Talvik.RemoteConfig;

namespace Talvik.Worlds;

/// <summary>All worlds, by id. Their realms' layouts follow what the backend changes.</summary>
public sealed class WorldDefinitionDatabase : Database<string, WorldDefinition>, IDisposable
{
    private readonly CurrentValue<List<WorldDefinition>> _resolvedContents = new([]);
    private readonly CompositeDisposable _disposables = [];

    /// <summary>The list at once, and again whenever something in it has changed.</summary>
    public Observable<List<WorldDefinition>> ObserveContents => _resolvedContents;

    /// <summary>A copy for one run, with the same worlds.</summary>
    public WorldDefinitionDatabase Instantiate(IRemoteConfigProvider remoteConfigProvider)
    {
        var copy = new WorldDefinitionDatabase { _contents = [.. _contents] };
        copy._resolvedContents.Value = copy._contents;
        copy._disposables.Add(remoteConfigProvider.ObserveConfig.Subscribe(copy.Apply));
        return copy;
    }

    public override List<WorldDefinition> GetAllContents() => _resolvedContents.Value;

    public override string GetKey(WorldDefinition value) => value.ID;

    public void Dispose() => _disposables.Dispose();

    private void Apply(DataCard? card)
    {
        if (card?.Dungeons == null) return;
        foreach (var (id, changes) in card.Dungeons)
            if (GetValue(id)?.DungeonDefinition?.DungeonDefinition is { } dungeon) changes.Apply(dungeon);
        _resolvedContents.Value = _contents;
    }
}
