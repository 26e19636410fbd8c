namespace Talvik.Screens.Guidance;

/// <summary>Has the player skip the wait for every potion that is still brewing.</summary>
public sealed class CheekySkipBrewTimeStepObjective : AbstractBrewSlotStep
{
    private protected override bool Wants(bool isDue) => !isDue;
}
