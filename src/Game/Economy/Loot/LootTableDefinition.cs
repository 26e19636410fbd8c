using Engine.Content;
using Engine.Diagnostics;
using Engine.Ui;
using Talvik.Abilities;
using Talvik.Common.Collections;
using Talvik.Inventory;
using Talvik.Potions;
using Talvik.Rewards;
using Talvik.Roster;

namespace Talvik.Loot;

/// <summary>What can be won, and how likely.</summary>
public sealed class LootTableDefinition : BaseLootTableDefinition
{
    /// <summary>Weights from which one rarity is drawn for the whole table.</summary>
    [Authored] private List<RarityWeight> _rarityWeight = [];

    /// <summary>How many times likelier than elsewhere are tokens of whoever is missing and closest to coming home, and their rarity.</summary>
    [Authored(Min = 1)] private float _callForMissing = 1;

    /// <summary>Each row is drawn by itself.</summary>
    [Authored] private List<LootTableEntry> _table = [];

    /// <summary>It leans to whoever is missing.</summary>
    public bool CallsForMissing => _callForMissing > 1;

    public override List<ItemQuantity> DropLoot(IReadOnlyList<ItemQuantity>? currentLoot = null) => DropLoot(currentLoot, isMissingDue: false);

    /// <param name="isMissingDue">A table that leans to whoever is missing gives nobody else's tokens this time.</param>
    public List<ItemQuantity> DropLoot(IReadOnlyList<ItemQuantity>? currentLoot, bool isMissingDue)
    {
        isMissingDue &= CallsForMissing;
        var sources = LootSources.Now(_callForMissing, isMissingDue, currentLoot);
        var rarities = Rarities(sources, isMissingDue);
        if (rarities.IsValid()) return new LootDraw(AssetName, rarities.GetRandomValue(), currentLoot ?? [], sources).Drop(Rows(sources));
        Log.Error("Invalid rarities in Loot Table: " + AssetName);
        return [];
    }

    /// <summary>The odds as the player is shown them.</summary>
    /// <param name="unrollRandomItems">Lists every thing that a random row can give, instead of the row.</param>
    public List<LootTableEntry> CalculateEntries(bool unrollRandomItems, bool isMissingDue = false)
    {
        isMissingDue &= CallsForMissing;
        var sources = LootSources.Now(_callForMissing, isMissingDue);
        var rarities = Rarities(sources, isMissingDue);
        var chances = rarities.Keys.ToDictionary(static rarity => rarity, rarity => rarities.ChanceOf(rarity));
        var odds = new LootOdds(chances, sources);
        return [.. Rows(sources).SelectMany(row => odds.List(row, unrollRandomItems))];
    }

    /// <summary>Tokens that were meant for somebody who can rank up already go to others: nobody is glad of a full bar that fills again.</summary>
    private IEnumerable<LootTableEntry> Rows(LootSources sources) =>
        _table.Select(row => row is { ItemType: LootItemType.CharacterToken, Character: { } hero } && sources.CanRankUp(hero)
            ? row with { ItemType = LootItemType.RandomCharacterToken, Character = null } : row);

    private WeightedRandom<Rarity> Rarities(LootSources sources, bool isMissingDue)
    {
        var rarities = new WeightedRandom<Rarity>();
        var called = CallsForMissing ? sources.NextMissing?.Rarity : null;
        float others = isMissingDue && called != null ? 0 : 1;
        foreach (var entry in _rarityWeight) rarities.AddValue(entry.Rarity, entry.Weight * (entry.Rarity == called ? _callForMissing : others));
        return rarities;
    }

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

        /// <summary>Random tokens are for heroes of this clique.</summary>
        public ElementalType? ElementalType;
        [Authored(Min = 0, Max = 1)] public float DropChance;
        [Authored(Min = 1)] public int MinQuantity;

        /// <summary>The highest quantity, which can itself be drawn.</summary>
        [Authored(Min = 1)] public int MaxQuantity;

        /// <summary>Where the row's picture comes from, and the picture if it has one of its own.</summary>
        public readonly (RewardIconType Type, Sprite? Icon) GetRewardIcon() => ItemType switch
        {
            LootItemType.PlayerXp => (RewardIconType.PlayerXp, null),
            LootItemType.InventoryItem => (RewardIconType.Custom, InventoryDefinition?.Icon),
            LootItemType.InventoryItemTable => (RewardIconType.ItemTable, null),
            LootItemType.RandomPotionIngredient => (RewardIconType.PotionIngredient, null),
            LootItemType.CharacterToken or LootItemType.RandomCharacterToken => (RewardIconType.CharacterToken, null),
            LootItemType.Summon => (RewardIconType.Custom, Summon?.SummonModule?.SummonIcon),
            LootItemType.RandomSummon => (RewardIconType.Summon, null),
            LootItemType.PotionRecipe => (RewardIconType.Custom, PotionRecipe?.Icon),
            LootItemType.RandomPotionRecipe => (RewardIconType.PotionRecipe, null),
            _ => (RewardIconType.Custom, null),
        };

        public readonly Rarity? GetRewardRarity(RewardIconAssets iconAssets) => ItemType switch
        {
            LootItemType.InventoryItem => InventoryDefinition?.Rarity,
            LootItemType.CharacterToken => Character?.Rarity,
            LootItemType.Summon => Summon?.SummonModule?.Rarity,
            LootItemType.PotionRecipe => PotionRecipe?.Result.Rarity,
            _ => iconAssets.GetRewardAssets(GetRewardIcon().Type)?.Rarity,
        };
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
