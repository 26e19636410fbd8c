/*
 * Watches the potion slots and completes the step once a published list holds a slot with a
 * deadline.
 */
using R3;
using Talvik.Potions;
using Talvik.Tutorials;

namespace Talvik.Screens.Guidance;

/// <summary>Waits until a brew has been started.</summary>
public sealed class CheekyHasPotionBrewingStep : AbstractTutorialStepObjective
{
    public override void Initialize()
    {
        base.Initialize();
        // An empty list does not pass.
        CompleteOn(Container.Resolve<PotionCraftingService>().ObservePotionSlots()
            .Where(static slots => slots.Any(static slot => slot.Deadline != null)));
    }
}
