using R3;

namespace Talvik.Inventory;

/// <summary>One shelf of the inventory.</summary>
public interface IInventory
{
    IReadOnlyDictionary<InventoryItemDefinition, int> Items { get; }

    /// <summary>All that is there, now and after every change.</summary>
    Observable<IReadOnlyDictionary<InventoryItemDefinition, int>> ObserveItems();

    /// <summary>How many came or went. 0 when none are left; after loading, how many there are.</summary>
    Observable<InventoryItemQuantity> ObserveItemChanged();

    /// <summary>Below 0 it takes away, even what is not there.</summary>
    void AddItem(InventoryItemQuantity item);

    /// <summary>False, and nothing happens, if there are not so many.</summary>
    bool RemoveItem(InventoryItemQuantity item);

    bool HasItems(InventoryItemQuantity item);
    int GetItemQuantity(InventoryItemDefinition item);

    /// <summary>Takes the place of all that was there.</summary>
    void SetItems(Dictionary<InventoryItemDefinition, int> items);
}
