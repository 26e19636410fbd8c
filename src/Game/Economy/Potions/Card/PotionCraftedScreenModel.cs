using Engine.Ui;
using Engine.Values;
using Talvik.Audio;
using Talvik.Inventory;

namespace Talvik.Potions;

/// <summary>The potion whose card is open.</summary>
/// <param name="NewPotion">It has just been brewed by hand.</param>
public sealed record CraftedPotionContext(PotionItemDefinition Potion, InventoryItemDefinition[] Ingredients, bool NewPotion);

/// <summary>A potion's card: what it is, does and contains.</summary>
public sealed class PotionCraftedScreenModel(CraftedPotionContext context)
{
    public string PotionName = context.Potion.ItemName;
    public Sprite? PotionIcon = context.Potion.Icon;
    public Colour BackgroundColour = context.Potion.Rarity?.Colour ?? Colour.White;
    public string RarityName = context.Potion.Rarity?.Name ?? "";
    public Sprite? PotionTypeIcon = context.Potion.PotionType?.Icon;
    public string PotionType = context.Potion.PotionType?.Name ?? "";
    public List<ItemQuantityModel> Ingredients = [.. context.Ingredients.Select(item => new ItemQuantityModel(item, 1))];
    public string AbilityName = context.Potion.Ability?.Name ?? "";
    public string AbilityDescription = context.Potion.Ability?.Description ?? "";
    public bool NewPotion = context.NewPotion;

    /// <summary>Played for a new potion.</summary>
    public AudioDefinition? RevealSound = context.Potion.Rarity?.RevealSound;
    public Action? DismissClicked;
}
