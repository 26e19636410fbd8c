/*
 * Orders loot rows for display and tells which of them count as the same line. Equality and hash
 * both come from Key, so they agree in sets and groupings. Compare looks at other values, so a
 * result of 0 doesn't mean that two rows are equal.
 */
using Engine.Content;
using Talvik.Rewards;
using LootTableEntry = Talvik.Loot.LootTableDefinition.LootTableEntry;

namespace Talvik.Loot;

/// <summary>Sorts loot rows by rarity and then by chance. Rows are equal if they give the same thing, or the same random kind.</summary>
public sealed class LootEntryGrouper(RewardIconAssets iconAssets) : IComparer<LootTableEntry>, IEqualityComparer<LootTableEntry>
{
    public int Compare(LootTableEntry x, LootTableEntry y) => (Order(x), x.DropChance).CompareTo((Order(y), y.DropChance));

    public bool Equals(LootTableEntry x, LootTableEntry y) => Key(x) == Key(y);

    public int GetHashCode(LootTableEntry obj) => Key(obj).GetHashCode();

    /// <summary>
    /// Rows without a rarity sort first.
    /// </summary>
    private int Order(LootTableEntry row) => row.GetRewardRarity(iconAssets)?.Order ?? int.MinValue;

    /// <summary>
    /// Chance, quantity and clique play no part. Random tokens share their key with a token row
    /// that names no character.
    /// </summary>
    private static (LootItemType Kind, Asset? Thing) Key(LootTableEntry row) => row.ItemType switch
    {
        LootItemType.InventoryItem => (row.ItemType, row.InventoryDefinition),
        LootItemType.CharacterToken => (row.ItemType, row.Character),
        LootItemType.Summon => (row.ItemType, row.Summon),
        LootItemType.PotionRecipe => (row.ItemType, row.PotionRecipe),
        LootItemType.RandomCharacterToken => (LootItemType.CharacterToken, null),
        _ => (row.ItemType, null),
    };
}
