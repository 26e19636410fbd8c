using Engine.Content;

namespace Talvik.Inventory;

// STAND-IN: the inventory's own definition of an item
public sealed class InventoryItemDefinition : Asset
{
    [Authored(IsId = true)] public string Id = "";
}
