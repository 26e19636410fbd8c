/*
 * Holds authored bundles of items, one looked up per rarity, for loot rows that give a whole
 * bundle.
 */
using Engine.Content;
using Engine.Diagnostics;
using Talvik.Inventory;
using Talvik.Roster;

namespace Talvik.Loot;

/// <summary>A bundle of items for each rarity.</summary>
public sealed class RarityItemTable : Asset
{
    [Authored] private List<RarityItems> _rarityItems = [];

    public IReadOnlyList<RarityItems> Items => _rarityItems;

    /// <summary>
    /// The first bundle of the rarity wins. The list is new on each call; a rarity without a bundle
    /// is logged and gives an empty one.
    /// </summary>
    public List<ItemQuantity> GetItems(Rarity rarity)
    {
        if (_rarityItems.Find(bundle => bundle.Rarity == rarity) is { } found)
            return found.Items.ConvertAll(items => new ItemQuantity(items));
        Log.Error($"Rarity {rarity.Name} not found in {AssetName}");
        return [];
    }

    public sealed class RarityItems
    {
        [Authored(Required = true)] public Rarity Rarity = null!;
        public List<InventoryItemQuantity> Items = [];
    }
}
