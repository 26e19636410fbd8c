namespace Talvik.Potions;

/// <summary>How many potions a party takes along.</summary>
public struct PotionsConfig
{
    /// <summary>One for each slot.</summary>
    public PotionSlot[]? PotionSlots;

    /// <summary>Seconds that all potions rest after one was used.</summary>
    public float PotionsCooldown;
}
