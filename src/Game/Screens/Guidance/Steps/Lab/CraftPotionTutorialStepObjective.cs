/*
 * Waits for a recipe button whose model has the authored recipe's name, then points at it with
 * Complete as the callback.
 */
using Engine.Content;
using R3;
using Talvik.Potions;
using Talvik.Screens.Economy;
using Talvik.Tutorials;

namespace Talvik.Screens.Guidance;

/// <summary>Points at a recipe in the lab until it is tapped.</summary>
public sealed class CraftPotionTutorialStepObjective : AbstractPointingStep
{
    [Authored(Required = true)] private PotionRecipe _potionToCraft = null!;

    public override void Initialize()
    {
        base.Initialize();
        // A view without a model gives null here and does not match a named recipe.
        Keep(Guide.WhenShown<PotionRecipeButtonViewModel>(recipe => recipe.Model?.Name == _potionToCraft.Name)
            .Subscribe(recipe => Ftue.ShowFingerPointer(recipe.Button, Complete)));
    }
}
