namespace Talvik.Potions;

public sealed class PotionsSaveData
{
    /// <summary>One item id for each slot; "" for an empty slot.</summary>
    public string[]? EquippedPotions;
}
