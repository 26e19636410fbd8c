using R3;

namespace Talvik.Inventory;

/// <summary>The storage of one category of items.</summary>
public interface IInventory
{
    IReadOnlyDictionary<InventoryItemDefinition, int> Items { get; }

    /// <summary>All counts, now and after every change.</summary>
    Observable<IReadOnlyDictionary<InventoryItemDefinition, int>> ObserveItems();

    /// <summary>The number added or removed; 0 when a removal leaves none; after loading, the new total.</summary>
    Observable<InventoryItemQuantity> ObserveItemChanged();

    /// <summary>A negative quantity subtracts, also below 0.</summary>
    void AddItem(InventoryItemQuantity item);

    /// <summary>False, and nothing happens, if there are not so many.</summary>
    bool RemoveItem(InventoryItemQuantity item);

    bool HasItems(InventoryItemQuantity item);
    int GetItemQuantity(InventoryItemDefinition item);

    /// <summary>Replaces all counts.</summary>
    void SetItems(Dictionary<InventoryItemDefinition, int> items);
}
