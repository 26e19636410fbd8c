namespace Talvik.Potions;

public struct PotionSlot
{
    /// <summary>The most potions that the slot holds in one run.</summary>
    public int MaxAmount;
}
