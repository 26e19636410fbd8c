using Engine.Streams;
using R3;
using Talvik.Inventory;

namespace Talvik.Potions;

/// <summary>A potion slot of the party: the potion in it, and how often it can still be used in this run.</summary>
public sealed class PotionSlotTracker(InventoryService inventoryService, int maxAmount, bool isUnlocked) : IDisposable
{
    private readonly CurrentValue<int> _charges = new(0);
    private IDisposable? _followInventory;

    public PotionItemDefinition? PotionItemDefinition { get; private set; }
    public int Charges => _charges.Value;
    public Observable<int> ObserveCharges => _charges;
    public bool IsUnlocked => isUnlocked;

    /// <summary>The most charges for one run.</summary>
    public int MaxAmount => maxAmount;

    /// <summary>Equips a potion, or none. The charges never exceed the number owned.</summary>
    public void SetPotionDefinition(PotionItemDefinition? potion)
    {
        PotionItemDefinition = potion;
        _followInventory?.Dispose();
        _followInventory = potion == null ? null : inventoryService.ObserveItemQuantity(potion).Subscribe(owned =>
        {
            if (owned < Charges) _charges.Value = owned;
        });
    }

    /// <summary>Spends a charge, and one potion of the inventory.</summary>
    /// <returns>Whether there was one left.</returns>
    public bool ReduceCharge()
    {
        if (Charges < 1) return false;
        _charges.Value--;
        inventoryService.RemoveItem(new InventoryItemQuantity(PotionItemDefinition, 1), updateSave: false);
        return true;
    }

    public void ResetCharges()
    {
        if (IsUnlocked && PotionItemDefinition != null)
            _charges.Value = Math.Min(inventoryService.GetItemQuantity(PotionItemDefinition), MaxAmount);
    }

    public void Dispose() => _followInventory?.Dispose();
}
