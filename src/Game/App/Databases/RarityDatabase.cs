/*
 * Keys each rarity by its Name, so a rename changes the key.
 */
using Talvik.Characters;
using Talvik.Common.Data;

namespace Talvik.Databases;

/// <summary>All rarities, by name.</summary>
public sealed class RarityDatabase : Database<string, Rarity>
{
    public override string GetKey(Rarity value) => value.Name;
}
