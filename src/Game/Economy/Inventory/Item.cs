/*
 * Wraps one of several kinds of reward, with Type as the tag that tells which content field
 * counts. The constructors set the tag and its field together, and the icon, name, rarity and
 * equality members all switch on the tag, so a field that does not belong to it is ignored. Player
 * experience has no content of its own and takes its name and rarity from the RewardIconAssets
 * passed in.
 */
using Engine.Ui;
using Talvik.Abilities;
using Talvik.Potions;
using Talvik.Rewards;
using Talvik.Roster;

namespace Talvik.Inventory;

/// <summary>Anything that can be won. Only what its type names is set.</summary>
public sealed class Item : IEquatable<Item>
{
    /// <summary>
    /// Whoever changes this by hand must set the matching field too; if that is null, the lookups
    /// return null for the name, rarity and own icon.
    /// </summary>
    public ItemType Type;
    public InventoryItemDefinition? InventoryItem;

    /// <summary>The hero, for character tokens.</summary>
    public CharacterConfig? Character;
    public SummonAbility? Summon;
    public PotionRecipe? PotionRecipe;

    public Item()
    {
    }

    public Item(InventoryItemDefinition item) => (Type, InventoryItem) = (ItemType.InventoryItem, item);

    public Item(CharacterConfig character) => (Type, Character) = (ItemType.CharacterToken, character);

    public Item(SummonAbility summon) => (Type, Summon) = (ItemType.Summon, summon);

    public Item(PotionRecipe recipe) => (Type, PotionRecipe) = (ItemType.PotionRecipe, recipe);

    public static Item PlayerXp() => new() { Type = ItemType.PlayerXp };

    /// <summary>
    /// The one reference that equality and hashing compare. It is null for PlayerXp, so two such
    /// items are equal.
    /// </summary>
    private object? Content => Type switch
    {
        ItemType.InventoryItem => InventoryItem,
        ItemType.CharacterToken => Character,
        ItemType.Summon => Summon,
        ItemType.PotionRecipe => PotionRecipe,
        _ => null,
    };

    /// <summary>Where its picture comes from, and the picture if it has one of its own.</summary>
    public (RewardIconType Type, Sprite? Icon) GetRewardIcon() => Type switch
    {
        ItemType.InventoryItem => (RewardIconType.Custom, InventoryItem?.Icon),
        ItemType.CharacterToken => (RewardIconType.CharacterToken, null),
        ItemType.Summon => (RewardIconType.Custom, Summon?.SummonModule?.SummonIcon),
        ItemType.PotionRecipe => (RewardIconType.Custom, PotionRecipe?.Icon),
        ItemType.PlayerXp => (RewardIconType.PlayerXp, null),
        _ => (RewardIconType.Custom, null),
    };

    /// <summary>That picture, or the one of its kind.</summary>
    public Sprite? GetIcon(RewardIconAssets iconAssets)
    {
        var (type, own) = GetRewardIcon();
        return iconAssets.GetIcon(type, own);
    }

    /// <summary>
    /// The count matters only for inventory items, which may have a singular name; the other kinds
    /// read the same for 1 and for 5.
    /// </summary>
    public string? GetName(RewardIconAssets iconAssets, int count) => Type switch
    {
        ItemType.InventoryItem => InventoryItem?.NameOf(count),
        ItemType.CharacterToken => Character?.Name,
        ItemType.Summon => Summon?.SummonModule?.SummonName,
        ItemType.PotionRecipe => PotionRecipe?.Name,
        ItemType.PlayerXp => iconAssets.GetRewardAssets(RewardIconType.PlayerXp)?.Name,
        _ => "",
    };

    /// <summary>
    /// A recipe has the rarity of the potion it results in.
    /// </summary>
    public Rarity? GetRarity(RewardIconAssets iconAssets) => Type switch
    {
        ItemType.InventoryItem => InventoryItem?.Rarity,
        ItemType.CharacterToken => Character?.Rarity,
        ItemType.Summon => Summon?.SummonModule?.Rarity,
        ItemType.PotionRecipe => PotionRecipe?.Result.Rarity,
        ItemType.PlayerXp => iconAssets.GetRewardAssets(RewardIconType.PlayerXp)?.Rarity,
        _ => null,
    };

    /// <summary>
    /// Content is compared by reference: two items made from the same recipe object are equal,
    /// while two recipe objects with the same values are not.
    /// </summary>
    public bool Equals(Item? other) => other is not null && Type == other.Type && ReferenceEquals(Content, other.Content);
    public override bool Equals(object? other) => Equals(other as Item);
    /// <summary>
    /// Uses the same two values as Equals, as hashing requires. Both come from mutable fields, so
    /// an item must not be changed while it is a key in a dictionary or set.
    /// </summary>
    public override int GetHashCode() => HashCode.Combine(Type, Content);

    /// <summary>
    /// Testing a for null first allows null on either side; two nulls are equal.
    /// </summary>
    public static bool operator ==(Item? a, Item? b) => a is null ? b is null : a.Equals(b);
    public static bool operator !=(Item? a, Item? b) => !(a == b);
}
