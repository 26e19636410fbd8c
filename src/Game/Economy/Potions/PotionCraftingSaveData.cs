namespace Talvik.Potions;

public sealed class PotionCraftingSaveData
{
    /// <summary>By recipe id.</summary>
    public Dictionary<string, bool>? UnlockedRecipes;
    public List<PotionCraftingSlotSaveData>? PotionSlots;
}

public sealed class PotionCraftingSlotSaveData
{
    public bool Unlocked;

    /// <summary>"" while nothing is brewed.</summary>
    public string? PotionId;

    /// <summary>The earliest date of all while nothing is brewed; so is the end.</summary>
    public DateTime BrewingStarted;
    public DateTime BrewingFinished;
}
