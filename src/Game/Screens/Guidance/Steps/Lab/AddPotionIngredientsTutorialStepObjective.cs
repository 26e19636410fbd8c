/*
 * Queues the ingredient views found when the step starts and moves the finger to the next one from
 * the pointer's callback.
 */
using Talvik.Screens.Economy;
using Talvik.Tutorials;

namespace Talvik.Screens.Guidance;

/// <summary>Points at each ingredient of the brewing game in turn.</summary>
public sealed class AddPotionIngredientsTutorialStepObjective : AbstractPointingStep
{
    public override void Initialize()
    {
        base.Initialize();
        PointAtNext(new(Guide.Views<PotionCraftingMinigameIngredientViewModel>()));
    }

    private void PointAtNext(Queue<PotionCraftingMinigameIngredientViewModel> ingredients)
    {
        // An empty queue completes the step, even on the first call.
        if (ingredients.TryDequeue(out var next)) Ftue.ShowFingerPointer(next.Button, () => PointAtNext(ingredients));
        else Complete();
    }
}
