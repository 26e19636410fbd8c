/*
 * Spreads the counts over one ItemInventory per category, where ShelfOf picks the shelf by the
 * item's Type. Changes are made in memory first, and updateSave decides whether a save follows;
 * the batch methods pass false for the single items and save once at the end. The
 * ObserveItemChange overloads put an empty change before the shelves' events, so streams that
 * recount on each event also deliver the present state on subscribing. Saving writes the shelves
 * out by category, and loading replaces the contents of them all.
 */
using Engine.Diagnostics;
using R3;
using Talvik.Counters;
using Talvik.Saves;

namespace Talvik.Inventory;

/// <summary>All that the player holds and can count: money, materials, ingredients, potions.</summary>
public sealed class InventoryService : ISaveHandler
{
    private readonly SaveService _saveService;
    private readonly ValueTrackerService _valueTrackerService;
    private readonly InventoryItemDatabase _inventoryItemDatabase;
    private readonly StaticInventoryContents _initialContents;
    private readonly Dictionary<InventoryItemType, IInventory> _inventory = [];

    public InventoryService(StaticInventoryContents initialContents, InventoryItemDatabase inventoryItemDatabase, SaveService saveService,
        ValueTrackerService valueTrackerService)
    {
        _saveService = saveService;
        _valueTrackerService = valueTrackerService;
        _inventoryItemDatabase = inventoryItemDatabase;
        _initialContents = initialContents;
        // A shelf is made for each enum value up front, since the later lookups use the indexer,
        // which throws for a missing key.
        foreach (var type in Enum.GetValues<InventoryItemType>()) _inventory[type] = new ItemInventory();
        AddItems(initialContents.Items, updateSave: false);
    }

    public void AddItem(InventoryItemQuantity item, bool updateSave)
    {
        ShelfOf(item.Item!).AddItem(item);
        if (updateSave) _saveService.Save();
    }

    public void AddItems(IEnumerable<InventoryItemQuantity> items, bool updateSave)
    {
        foreach (var item in items) AddItem(item, updateSave: false);
        if (updateSave) _saveService.Save();
    }

    /// <summary>False, and nothing happens, if there are not so many.</summary>
    public bool RemoveItem(InventoryItemQuantity item, bool updateSave)
    {
        var definition = item.Item!;
        bool removed = ShelfOf(definition).RemoveItem(item);
        // Only a removal that succeeded, of a currency and with a positive count, is tracked as
        // spending. Removing 30 of a currency adds an update of 30 under the key made from the
        // prefix and its id.
        if (removed && definition.Currency && item.Quantity > 0)
            _valueTrackerService.UpdateValue(TrackerKeyConstants.SpendCurrency + definition.Id, item.Quantity);
        if (updateSave)
        {
            Log.Info("Removing item " + definition.Id);
            _saveService.Save();
        }
        return removed;
    }

    /// <summary>Takes all of them or, if anything is missing, none.</summary>
    public bool RemoveItems(IEnumerable<InventoryItemQuantity> items, bool updateSave)
    {
        // The sequence is walked twice, for the check and for the removal, so it is copied first;
        // a lazy query could otherwise give different items the second time.
        var price = items.ToArray();
        // Checking the sums beforehand keeps a price from being taken in part. Entries of 3 and 4
        // of one item need 7 in stock. An empty price passes, and the method returns true without
        // removing anything.
        if (!HasItems(price)) return false;
        foreach (var item in price) RemoveItem(item, updateSave: false);
        if (updateSave) _saveService.Save();
        return true;
    }

    public bool HasItems(InventoryItemQuantity item) => ShelfOf(item.Item!).HasItems(item);

    /// <summary>An item that is listed twice has to be there for both.</summary>
    public bool HasItems(IEnumerable<InventoryItemQuantity> items) =>
        items.Where(item => item.Quantity > 0).GroupBy(item => item.Item!, item => item.Quantity)
            .All(needed => GetItemQuantity(needed.Key) >= needed.Sum());

    public int GetItemQuantity(InventoryItemDefinition item) => ShelfOf(item).GetItemQuantity(item);

    public InventoryItemDefinition? GetItemFromId(string id) => _inventoryItemDatabase.GetValue(id);

    /// <summary>
    /// ToDictionary throws on a duplicate key. The shelves can be merged because an item lies only
    /// on the shelf of its Type, which therefore must not change while the item is held.
    /// </summary>
    public Dictionary<InventoryItemDefinition, int> Items() => _inventory.Values.SelectMany(shelf => shelf.Items).ToDictionary();

    public IReadOnlyDictionary<InventoryItemDefinition, int> Items(InventoryItemType type) => _inventory[type].Items;

    /// <summary>The change events of all categories, beginning with one that names no item.</summary>
    public Observable<InventoryItemQuantity> ObserveItemChange() =>
        AtOnce(Observable.Merge(_inventory.Values.Select(shelf => shelf.ObserveItemChanged())));

    public Observable<InventoryItemQuantity> ObserveItemChange(InventoryItemType type) => AtOnce(_inventory[type].ObserveItemChanged());

    /// <summary>
    /// The filter comes before AtOnce adds its opening change; the other way round it would drop
    /// that change, whose Item is null.
    /// </summary>
    public Observable<InventoryItemQuantity> ObserveItemChange(InventoryItemDefinition item) =>
        AtOnce(ShelfOf(item).ObserveItemChanged().Where(change => change.Item == item));

    /// <summary>How many there are, now and after every change.</summary>
    public Observable<int> ObserveItemQuantity(InventoryItemDefinition item) => ObserveItemChange(item).Select(_ => GetItemQuantity(item));

    public Observable<Dictionary<InventoryItemDefinition, int>> ObserveItems() => ObserveItemChange().Select(_ => Items());

    public Observable<IReadOnlyDictionary<InventoryItemDefinition, int>> ObserveItems(InventoryItemType type) =>
        _inventory[type].ObserveItems();

    public void GetSaveData(SaveData saveData) => saveData.Inventory = new InventorySaveData
    {
        InventoryCategories = [.. _inventory.Select(shelf => new InventoryCategorySaveData
        {
            Type = shelf.Key,
            Items = [.. shelf.Value.Items.Select(held => new InventoryItemSaveData { Id = held.Key.Id, Quantity = held.Value })],
        })],
    };

    public Observable<Unit> LoadSaveData(SaveData? saveData)
    {
        var held = Recognise(saveData?.Inventory?.InventoryCategories ?? []);
        // Each shelf is overwritten, also with an empty dictionary, so counts from before the
        // load, including those the constructor added, do not survive.
        foreach (var (type, shelf) in _inventory) shelf.SetItems(held.Where(entry => entry.Key.Type == type).ToDictionary());
        // Only a wholly missing save gets the initial contents. They are added after the shelves
        // were emptied, so they are not counted twice. A save that merely lacks inventory data
        // leaves the shelves empty.
        if (saveData == null) AddItems(_initialContents.Items, updateSave: true);
        return Observable.Return(Unit.Default);
    }

    /// <summary>Reads the items of all saved categories together, since an item's category may have changed since.</summary>
    private Dictionary<InventoryItemDefinition, int> Recognise(List<InventoryCategorySaveData> saved)
    {
        var items = new Dictionary<InventoryItemDefinition, int>();
        foreach (var entry in saved.SelectMany(category => category.Items ?? []))
        {
            // Duplicate ids are summed as long and then clamped to the int range, so the total
            // cannot wrap around: 2,000,000,000 plus 500,000,000 becomes 2,147,483,647. Unknown
            // ids are logged and skipped.
            if (GetItemFromId(entry.Id ?? "") is { } item)
                items[item] = int.CreateSaturating((long)items.GetValueOrDefault(item) + entry.Quantity);
            else Log.Warning("Unable to find inventory item for id: " + entry.Id);
        }
        return items;
    }

    private IInventory ShelfOf(InventoryItemDefinition item) => _inventory[item.Type];

    /// <summary>
    /// The opening change has a null Item and a quantity of 0. It lets a stream deliver a value on
    /// subscribing, but whoever reads the change itself must expect the null.
    /// </summary>
    private static Observable<InventoryItemQuantity> AtOnce(Observable<InventoryItemQuantity> changes) =>
        changes.Prepend(default(InventoryItemQuantity));
}
