namespace Talvik.Gacha;

/// <summary>The containers that can be opened.</summary>
public struct GachaConfig
{
    public int PlayerLevelRequiredToUnlock;
    public TimedGachaContainerDefinition? FreeContainer;

    /// <summary>The containers, in the order in which the screen lists them.</summary>
    public PremiumGachaContainerDefinition[]? Containers;
}
