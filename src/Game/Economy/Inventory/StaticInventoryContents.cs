using Engine.Content;

namespace Talvik.Inventory;

/// <summary>What the player has when a new game begins.</summary>
public sealed class StaticInventoryContents : Asset
{
    [Authored] private InventoryItemQuantity[] _items = [];

    public InventoryItemQuantity[] Items => _items;
}
