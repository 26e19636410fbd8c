/*
 * Keys rarities by Name, so a renamed rarity changes its key.
 */
using Talvik.Common.Data;

namespace Talvik.Roster;

/// <summary>All rarities, by name.</summary>
public sealed class RarityDatabase : Database<string, Rarity>
{
    public override string GetKey(Rarity value) => value.Name;
}
