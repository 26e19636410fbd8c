/*
 * Asks the potion service before unlocking, so a recipe that is known already is left alone, and
 * the step completes within Initialize either way.
 */
using Engine.Content;
using Talvik.Potions;

namespace Talvik.Tutorials;

/// <summary>Unlocks a recipe that the player does not know yet.</summary>
public sealed class AwardPotionRecipeStep : AbstractTutorialStepObjective
{
    [Authored(Required = true)] private PotionRecipe _potionRecipe = null!;

    public override void Initialize()
    {
        base.Initialize();
        var lab = Container.Resolve<PotionCraftingService>();
        if (!lab.IsRecipeUnlocked(_potionRecipe)) lab.UnlockPotionRecipe(_potionRecipe, true);
        Complete();
    }
}
