/*
 * Holds a snapshot of one recipe for display: the fields are filled once, when the lab's model is
 * built, and a later change of stock reaches the page only through a new PotionInfo.
 */
using Engine.Ui;
using Engine.Values;
using Talvik.Inventory;

namespace Talvik.Potions;

/// <summary>The page of the chosen recipe.</summary>
public sealed class PotionInfo
{
    public string Name = "";
    public string Description = "";
    public string Rarity = "";
    public Sprite? Icon;
    public Colour TypeColour;
    public Sprite? CategoryIcon;
    public string CategoryName = "";
    public int CurrentCoins;
    public int CoinsRequired;
    public TimeSpan BrewingTime;
    public List<PotionIngredientModel> IngredientRequirements = [];
}

/// <summary>An ingredient on that page.</summary>
public sealed class PotionIngredientModel(InventoryItemDefinition item, int required, int current)
{
    /// <summary>
    /// Worded for the amount required, not for the amount held.
    /// </summary>
    public string Name = item.NameOf(required);
    public Sprite? Icon = item.Icon;
    public int CurrentQuantity = current;
    public int RequiredQuantity = required;
}
