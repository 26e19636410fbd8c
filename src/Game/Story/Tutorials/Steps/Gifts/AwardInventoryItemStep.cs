using Engine.Content;
using Talvik.Inventory;

namespace Talvik.Tutorials;

/// <summary>Gives the player something, and is done. The lesson's end saves it: a save between the two would give it again.</summary>
public sealed class AwardInventoryItemStep : AbstractTutorialStepObjective
{
    [Authored] private List<InventoryItemQuantity> _itemsToAward = [];

    public override void Initialize()
    {
        base.Initialize();
        var inventory = Container.Resolve<InventoryService>();
        foreach (var award in _itemsToAward) inventory.AddItem(award, updateSave: false);
        Complete();
    }
}
