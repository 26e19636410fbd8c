/*
 * Adds the authored items one by one, each with its own save request, then completes within
 * Initialize; an empty list just completes.
 */
using Engine.Content;
using Talvik.Inventory;

namespace Talvik.Tutorials;

/// <summary>Gives the player something, and is done.</summary>
public sealed class AwardInventoryItemStep : AbstractTutorialStepObjective
{
    [Authored] private List<InventoryItemQuantity> _itemsToAward = [];

    public override void Initialize()
    {
        base.Initialize();
        var inventory = Container.Resolve<InventoryService>();
        foreach (var award in _itemsToAward) inventory.AddItem(award, updateSave: true);
        Complete();
    }
}
