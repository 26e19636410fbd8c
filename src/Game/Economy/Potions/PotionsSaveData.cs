namespace Talvik.Potions;

public sealed class PotionsSaveData
{
    /// <summary>One item id for each slot; "" for an empty slot.</summary>
    public string[]? EquippedPotions;

    /// <summary>Ids of what was drunk in a run that was not over yet.</summary>
    public string[]? DrunkPotions;
}
