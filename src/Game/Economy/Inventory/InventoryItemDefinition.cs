using Engine.Content;
using Engine.Ui;
using Talvik.Roster;

namespace Talvik.Inventory;

/// <summary>Something that the player can have many of: money, ingredients, potions.</summary>
public class InventoryItemDefinition : Asset
{
    /// <summary>By which saved games know it.</summary>
    [Authored(IsId = true)] public string Id = "";
    public string ItemName = "";

    /// <summary>The shelf that it lies on.</summary>
    public InventoryItemType Type;
    public Sprite? Icon;

    /// <summary>How it looks lying on the floor.</summary>
    public Template? Template;
    public Rarity? Rarity;

    /// <summary>Is money: what the player spends of it is counted.</summary>
    public bool Currency;
}
