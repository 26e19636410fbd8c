namespace Talvik.Gacha;

/// <summary>The containers that can be opened.</summary>
public struct GachaConfig
{
    public int PlayerLevelRequiredToUnlock;
    public TimedGachaContainerDefinition? FreeContainer;

    /// <summary>In the order of the screen.</summary>
    public PremiumGachaContainerDefinition[]? Containers;
}
