using Engine.Content;
using Engine.Ui;
using Talvik.Roster;

namespace Talvik.Inventory;

/// <summary>Something that the player can have many of: money, ingredients, potions.</summary>
public class InventoryItemDefinition : Asset
{
    /// <summary>Identifies the item in saved games.</summary>
    [Authored(IsId = true)] public string Id = "";
    public string ItemName = "";

    /// <summary>What a single one is called, if the name is that of many.</summary>
    public string? SingleName;

    /// <summary>What it is good for, in two or three words.</summary>
    public string Use = "";

    /// <summary>Where there is more of it, in two or three words.</summary>
    public string FoundIn = "";

    /// <summary>The item's category in the inventory.</summary>
    public InventoryItemType Type;
    public Sprite? Icon;

    /// <summary>Template of the item as loot on the floor.</summary>
    public Template? Template;
    public Rarity? Rarity;

    /// <summary>Marks the item as money, whose spending is counted for challenges.</summary>
    public bool Currency;

    public string NameOf(int count) => count == 1 ? SingleName ?? ItemName : ItemName;
}
