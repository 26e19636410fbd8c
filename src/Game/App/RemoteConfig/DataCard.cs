using Talvik.Generation;
using Talvik.Roster;
using Talvik.Shop;

namespace Talvik.RemoteConfig;

/// <summary>What the backend changes. Each field has the name of the title data that fill it, and holds its records by id.</summary>
public sealed class DataCard
{
    public Dictionary<string, CharacterRemoteConfig>? Characters;
    public Dictionary<string, DungeonRemoteConfig>? Dungeons;
    public Dictionary<string, ShopItemRemoteConfig>? ShopItems;
}
