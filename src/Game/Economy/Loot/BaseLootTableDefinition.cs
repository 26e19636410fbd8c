using Engine.Content;
using Talvik.Inventory;

namespace Talvik.Loot;

/// <summary>Something that rewards are drawn from.</summary>
public abstract class BaseLootTableDefinition : Asset
{
    /// <summary>Draws once. Nothing is granted yet.</summary>
    /// <param name="currentLoot">What the same reward has gathered so far: its summons and recipes are not drawn again.</param>
    public abstract List<ItemQuantity> DropLoot(IReadOnlyList<ItemQuantity>? currentLoot = null);
}
