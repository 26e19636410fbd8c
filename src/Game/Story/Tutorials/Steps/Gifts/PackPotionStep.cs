using Engine.Content;
using Talvik.Inventory;
using Talvik.Potions;

namespace Talvik.Tutorials;

/// <summary>Puts a potion of the player's own into the bag, if that is empty.</summary>
public sealed class PackPotionStep : AbstractTutorialStepObjective
{
    [Authored(Required = true)] private PotionItemDefinition _potion = null!;

    public override void Initialize()
    {
        base.Initialize();
        var bag = Container.Resolve<PotionsService>();
        if (bag.AreSlotsEmpty && Container.Resolve<InventoryService>().GetItemQuantity(_potion) > 0)
            bag.SetPotions([_potion], triggerSave: true);
        Complete();
    }
}
