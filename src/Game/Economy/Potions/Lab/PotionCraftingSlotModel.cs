using Engine.Ui;
using Talvik.Inventory;

namespace Talvik.Potions;

/// <summary>A burner: locked, empty, or with a brew that the clock makes ready.</summary>
public sealed class PotionCraftingSlotModel(
    PotionCraftingSlot slot, InventoryItemQuantity unlockCost, int unlockCostOwned, InventoryItemQuantity? skipCost, int skipCostOwned)
{
    public bool Locked = slot.Locked;
    public ItemCostModel UnlockCost = new(unlockCost, unlockCostOwned);
    public Sprite? BrewingIcon = slot.Result?.Icon;

    /// <summary>The name of its ability, which is short enough to stand beside the time.</summary>
    public string BrewingName = slot.Result?.Ability?.Name ?? "";
    public DateTime? BrewingStarted = slot.StartTime;

    /// <summary>None while the slot is empty.</summary>
    public DateTime? BrewingFinished = slot.Deadline;

    /// <summary>None unless a brew is under way.</summary>
    public ItemCostModel? SkipCost = skipCost is { } cost ? new(cost, skipCostOwned) : null;
    public OnPotionCraftingSlotClicked? OnClicked;
}

public delegate void OnPotionCraftingSlotClicked();
