using Engine.Content;
using Talvik.Abilities;
using Talvik.Inventory;
using Talvik.Potions;
using Talvik.Roster;

namespace Talvik.Loot;

/// <summary>What can be won, and how likely.</summary>
public sealed class LootTableDefinition : BaseLootTableDefinition
{
    /// <summary>One rarity is drawn for the whole table.</summary>
    [Authored] private List<RarityWeight> _rarityWeight = [];

    /// <summary>Each row is drawn by itself.</summary>
    [Authored] private List<LootTableEntry> _table = [];

    public IReadOnlyList<RarityWeight> RarityWeights => _rarityWeight;
    public IReadOnlyList<LootTableEntry> Table => _table;

    public struct RarityWeight
    {
        public Rarity Rarity;
        public float Weight;
    }

    /// <summary>One row. Only what its type needs is set.</summary>
    public record struct LootTableEntry
    {
        public LootItemType ItemType;
        public InventoryItemDefinition? InventoryDefinition;
        public CharacterConfig? Character;
        public SummonAbility? Summon;
        public PotionRecipe? PotionRecipe;
        public RarityItemTable? RarityItemTable;

        /// <summary>Random tokens are for heroes of this element.</summary>
        public ElementalType? ElementalType;
        [Authored(Min = 0, Max = 1)] public float DropChance;
        [Authored(Min = 1)] public int MinQuantity;

        /// <summary>Can be drawn too.</summary>
        [Authored(Min = 1)] public int MaxQuantity;
    }

    /// <summary>What is given when nothing of a kind is left to win.</summary>
    public struct RewardFallback
    {
        public InventoryItemQuantity SummonRewardFallback;
        public InventoryItemQuantity CharacterTokenRewardFallback;
        public InventoryItemQuantity PotionRecipeRewardFallback;
        public InventoryItemQuantity PotionIngredientRewardFallback;
    }
}

public enum LootItemType
{
    PlayerXp = 0,
    InventoryItem = 1,
    InventoryItemTable = 2,
    RandomPotionIngredient = 3,
    CharacterToken = 4,
    RandomCharacterToken = 5,
    Summon = 6,
    RandomSummon = 7,
    PotionRecipe = 8,
    RandomPotionRecipe = 9,
    WorldUnlockCurrency = 10,
}
