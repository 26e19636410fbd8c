/*
 * Adds only the shortfall between the authored quantity and the inventory's, then completes
 * whether or not anything was missing.
 */
using Engine.Content;
using Talvik.Inventory;

namespace Talvik.Tutorials;

/// <summary>Tops an item up to a quantity, and never beyond it.</summary>
public sealed class CheekyEnsureItemStep : AbstractTutorialStepObjective
{
    [Authored(Required = true)] private InventoryItemQuantity _item;

    public override void Initialize()
    {
        base.Initialize();
        var inventory = Container.Resolve<InventoryService>();
        // Wanting 5 with 3 held gives 2; holding 7 gives -2, which adds nothing.
        int missing = _item.Item == null ? 0 : _item.Quantity - inventory.GetItemQuantity(_item.Item);
        if (missing > 0) inventory.AddItem(new InventoryItemQuantity(_item.Item, missing), updateSave: true);
        Complete();
    }
}
