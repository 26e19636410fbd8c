/*
 * Keeps a count per item and tells observers of changes. Adding, removing and replacing all end in
 * the same event, which the two Observe methods hand out, one as changes and the other as the
 * whole inventory. An item whose count is used up by removal loses its entry, and a missing entry
 * reads as 0.
 */
using Engine.Streams;
using R3;

namespace Talvik.Inventory;

/// <summary>Counts items.</summary>
public sealed class ItemInventory : IInventory
{
    private readonly Event<InventoryItemQuantity> _itemChangedObservable = new();
    private Dictionary<InventoryItemDefinition, int> _items = [];

    public IReadOnlyDictionary<InventoryItemDefinition, int> Items => _items;

    /// <summary>
    /// The prepended value only makes a new subscriber get the inventory at once; its content is
    /// ignored.
    /// </summary>
    public Observable<IReadOnlyDictionary<InventoryItemDefinition, int>> ObserveItems() =>
        _itemChangedObservable.Prepend(default(InventoryItemQuantity)).Select(_ => Items);

    public Observable<InventoryItemQuantity> ObserveItemChanged() => _itemChangedObservable;

    public void AddItem(InventoryItemQuantity item)
    {
        // Summed as long and clamped, so 2147483647 + 5 stays 2147483647 instead of turning
        // negative.
        _items[item.Item!] = int.CreateSaturating((long)GetItemQuantity(item.Item!) + item.Quantity);
        _itemChangedObservable.Publish(item);
    }

    public bool RemoveItem(InventoryItemQuantity item)
    {
        if (item.Quantity <= 0) return true;
        int left = GetItemQuantity(item.Item!) - item.Quantity;
        if (left < 0) return false;
        if (left == 0) _items.Remove(item.Item!);
        else _items[item.Item!] = left;
        _itemChangedObservable.Publish(left == 0 ? item with { Quantity = 0 } : item);
        return true;
    }

    public bool HasItems(InventoryItemQuantity item) => GetItemQuantity(item.Item!) >= item.Quantity;

    public int GetItemQuantity(InventoryItemDefinition item) => _items.GetValueOrDefault(item);

    public void SetItems(Dictionary<InventoryItemDefinition, int> items)
    {
        // Old keys are read before the swap, so items that vanish are published with 0. The array
        // keeps the loop valid if the inventory changes meanwhile.
        var touched = _items.Keys.Union(items.Keys).ToArray();
        _items = items;
        foreach (var item in touched) _itemChangedObservable.Publish(new InventoryItemQuantity(item, GetItemQuantity(item)));
    }
}
