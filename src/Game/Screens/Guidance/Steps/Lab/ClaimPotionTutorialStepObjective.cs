namespace Talvik.Screens.Guidance;

/// <summary>Has the player take every potion that is ready.</summary>
public sealed class ClaimPotionTutorialStepObjective : AbstractBrewSlotStep
{
    private protected override bool Wants(bool isDue) => isDue;
}
