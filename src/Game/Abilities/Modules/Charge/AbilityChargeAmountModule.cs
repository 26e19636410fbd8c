/*
 * Ties an ability's charge to the stock of an inventory item, so it is ready while at least one is
 * held. Setup mirrors the item's quantity into _currentCharge, which the charge properties read.
 * StartCharging and FullyCharge change only the inventory, and the new count comes back through
 * that subscription.
 */
using Engine.Content;
using Engine.Injection;
using R3;
using Talvik.Inventory;

namespace Talvik.Abilities;

/// <summary>Each cast uses up an item.</summary>
public sealed class AbilityChargeAmountModule : AbilityChargeModule
{
    [Authored(Required = true)] private InventoryItemDefinition _chargeItemDefinition = null!;

    /// <summary>Number of casts that a full charge holds.</summary>
    [Authored] private int _chargeAmount = 1;

    [Inject] private readonly InventoryService _inventoryService = null!;

    private int _currentCharge;

    public InventoryItemDefinition ChargeItemDefinition => _chargeItemDefinition;

    public override bool IsDone => _currentCharge > 0;
    public override float Progress => IsDone ? 1 : 0;
    public override float RemainingCharge => _currentCharge;
    public override bool AlwaysShowRemainingCharge => true;

    public override void Setup(Ability ability)
    {
        base.Setup(ability);
        Keep(_inventoryService.ObserveItemQuantity(_chargeItemDefinition).Subscribe(quantity => _currentCharge = quantity));
    }

    public override void StartCharging() =>
        _inventoryService.RemoveItem(new InventoryItemQuantity(_chargeItemDefinition, 1), updateSave: true);

    public override void FullyCharge()
    {
        // Tops the stock up to the authored amount instead of adding a whole load: with 3 wanted
        // and 1 held, 2 are added.
        int missing = _chargeAmount - _inventoryService.GetItemQuantity(_chargeItemDefinition);
        _inventoryService.AddItem(new InventoryItemQuantity(_chargeItemDefinition, missing), updateSave: true);
    }
}
