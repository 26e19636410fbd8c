using Engine.Content;
using Talvik.Potions;

namespace Talvik.Tutorials;

/// <summary>Sets the price of not waiting for a brew.</summary>
public sealed class OverridePotionSkipCost : AbstractTutorialStepObjective
{
    /// <summary>0 makes it free; below 0 the usual price holds again.</summary>
    [Authored] private int _cost;

    public override void Initialize()
    {
        base.Initialize();
        Container.Resolve<PotionCraftingService>().OverrideSkipCost(_cost >= 0 ? _cost : null);
        Complete();
    }
}
