namespace Talvik.Potions;

public sealed class PotionCraftingSaveData
{
    /// <summary>The ids of the unlocked recipes, each with its flag for the lab's screen.</summary>
    public Dictionary<string, bool>? UnlockedRecipes;
    public List<PotionCraftingSlotSaveData>? PotionSlots;
}

public sealed class PotionCraftingSlotSaveData
{
    public bool Unlocked;

    /// <summary>Id of the potion in the slot; "" while nothing is brewed.</summary>
    public string? PotionId;

    /// <summary>When brewing began and ends; both are the minimum date while nothing is brewed.</summary>
    public DateTime BrewingStarted;
    public DateTime BrewingFinished;
}
