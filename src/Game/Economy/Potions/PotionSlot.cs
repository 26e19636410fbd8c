namespace Talvik.Potions;

public struct PotionSlot
{
    /// <summary>The most that it holds in one run.</summary>
    public int MaxAmount;
}
