namespace Talvik.Potions;

/// <summary>How many potions a party takes along.</summary>
public struct PotionsConfig
{
    /// <summary>The party's potion slots.</summary>
    public PotionSlot[]? PotionSlots;

    /// <summary>Seconds that all potions rest after one was used.</summary>
    public float PotionsCooldown;
}
