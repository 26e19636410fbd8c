using Engine.Content;

namespace Talvik.Roster;

/// <summary>All heroes that there are, in the order of the roster.</summary>
public sealed class CharacterConfigDB : Asset
{
    [Authored] private List<CharacterConfig> _configs = [];

    public List<CharacterConfig> GetAllConfigs() => _configs;

    public CharacterConfig? GetConfig(string characterId) => _configs.Find(config => config.Id == characterId);

    /// <summary>A copy with a list of its own that holds the same definitions.</summary>
    public CharacterConfigDB Instantiate() => new() { _configs = [.. _configs] };

    /// <summary>Overwrites stats of a hero for the rest of the run.</summary>
    public void ApplyCharacterRemoteConfig(string characterId, CharacterRemoteConfig remoteConfig)
    {
        if (GetConfig(characterId)?.StatsConfig is { } stats) remoteConfig.Apply(stats);
    }
}
