/*
 * Adds or removes a chosen quantity of an inventory item and shows how many are held. The dropdown
 * publishes the pick to a stream, from which the amount label follows the right item, while the
 * buttons read its current value.
 */
using Engine.Injection;
using Engine.Streams;
using R3;
using Talvik.Inventory;

namespace Talvik.DebugTools.Pages;

public sealed class DebugInventory() : DebugPage("Inventory")
{
    [Inject] private InventoryService _inventoryService = null!;
    [Inject] private InventoryItemDatabase _inventoryItemDatabase = null!;

    private int _quantity = 1;

    protected override void AddRows()
    {
        // Ordinal order by id does not depend on the machine's culture.
        var items = _inventoryItemDatabase.GetAllContents().OrderBy(item => item.Id, StringComparer.Ordinal).ToList();
        // The first item is the starting choice, so there must be one.
        if (items.Count == 0) return;
        var chosen = new CurrentValue<InventoryItemDefinition>(items[0]);
        AddDropdown("Item: ", items, item => $"({item.Id}) {item.ItemName}", chosen.Publish);
        int amount = AddLabel();
        // Switch stops following the previous item when another is picked.
        Follow(chosen.Select(_inventoryService.ObserveItemQuantity).Switch(),
            count => Menu.ConfigureLabel(amount, $"CurrentAmount: {count}"));
        AddSlider(null, 1, 1, 1000, quantity => _quantity = (int)quantity);
        AddButton("Add Item", () => _inventoryService.AddItem(new InventoryItemQuantity(chosen.Value, _quantity), updateSave: true));
        AddButton("Remove Item", () => Remove(chosen.Value));
    }

    /// <summary>
    /// Caps the removal at what is held: asking for 50 with 20 in stock removes 20.
    /// </summary>
    private void Remove(InventoryItemDefinition item) =>
        _inventoryService.RemoveItem(new InventoryItemQuantity(item, Math.Min(_quantity, _inventoryService.GetItemQuantity(item))),
            updateSave: true);
}
