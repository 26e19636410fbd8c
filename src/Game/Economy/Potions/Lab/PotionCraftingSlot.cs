using Talvik.Inventory;

namespace Talvik.Potions;

/// <summary>One burner of the lab.</summary>
public sealed class PotionCraftingSlot
{
    /// <summary>The potion that is being brewed.</summary>
    public PotionItemDefinition? Result;
    public DateTime? StartTime;

    /// <summary>When the brew is ready. Present exactly while a brew occupies the slot.</summary>
    public DateTime? Deadline;

    /// <summary>Has not been bought yet.</summary>
    public bool Locked;

    public bool IsIdle => !Locked && Deadline == null;
}
