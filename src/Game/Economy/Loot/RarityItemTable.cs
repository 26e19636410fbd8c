using Engine.Content;
using Talvik.Inventory;
using Talvik.Roster;

namespace Talvik.Loot;

/// <summary>A bundle of items for each rarity.</summary>
public sealed class RarityItemTable : Asset
{
    [Authored] private List<RarityItems> _rarityItems = [];

    public IReadOnlyList<RarityItems> Items => _rarityItems;

    public sealed class RarityItems
    {
        [Authored(Required = true)] public Rarity Rarity = null!;
        public List<InventoryItemQuantity> Items = [];
    }
}
