/*
 * Pairs a chest's id with its loot, which is empty by default; a list passed in is kept itself,
 * not copied.
 */
using Talvik.Inventory;

namespace Talvik.Chests;

/// <summary>What lies in a chest.</summary>
public sealed class ChestConfig
{
    public Guid ChestID;
    public List<ItemQuantity> Loot = [];

    public ChestConfig()
    {
    }

    public ChestConfig(Guid chestID, List<ItemQuantity> loot) => (ChestID, Loot) = (chestID, loot);
}
