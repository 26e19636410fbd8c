using Engine.Content;
using Talvik.Inventory;
using Talvik.Potions;

namespace Talvik.Tutorials;

/// <summary>Gives the ingredients and coins for one brew. The lesson's end saves them.</summary>
public sealed class AwardPotionIngredientsStep : AbstractTutorialStepObjective
{
    [Authored(Required = true)] private PotionRecipe _potionRecipe = null!;

    public override void Initialize()
    {
        base.Initialize();
        var cost = Container.Resolve<PotionCraftingService>().GetPotionCost(_potionRecipe);
        Container.Resolve<InventoryService>().AddItems(cost, updateSave: false);
        Complete();
    }
}
