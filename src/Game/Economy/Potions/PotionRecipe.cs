using Engine.Content;
using Engine.Ui;
using Engine.Values;
using Talvik.Inventory;

namespace Talvik.Potions;

/// <summary>How a potion is brewed.</summary>
public sealed class PotionRecipe : Asset
{
    [Authored(IsId = true)] public string Id = "";
    public Sprite? Icon;
    public string Name = "";

    /// <summary>One of each is needed.</summary>
    public InventoryItemDefinition[] Ingredients = [];

    /// <summary>The brew in the pot, from its first moment to its last.</summary>
    public Gradient CraftingMinigameColour = new(Colour.White);

    /// <summary>Price of brewing, in coins.</summary>
    [Authored(Min = 0)] public int Cost;

    /// <summary>Brewing time in seconds.</summary>
    [Authored(Min = 0)] public int BrewingTime;
    [Authored(Required = true)] public PotionItemDefinition Result = null!;
}
