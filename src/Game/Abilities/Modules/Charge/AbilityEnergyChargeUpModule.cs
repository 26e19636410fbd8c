/*
 * Counts gained energy towards a fixed requirement. Setup passes each change of the energy item to
 * Gain, which adds it to _currentEnergy and publishes the result as the ability's state;
 * StartCharging empties the count again.
 */
using Engine.Content;
using Engine.Injection;
using R3;
using Talvik.Inventory;

namespace Talvik.Abilities;

/// <summary>Filled by the energy that the party collects on its way.</summary>
public sealed class AbilityEnergyChargeUpModule : AbilityChargeModule
{
    [Authored(Min = 1)] private int _energyRequired = 100;

    [Inject] private readonly InventoryService _inventoryService = null!;
    [Inject("abilityCharge")] private readonly InventoryItemDefinition _energyItem = null!;

    private int _currentEnergy;

    public override bool IsDone => _currentEnergy >= _energyRequired;
    /// <summary>
    /// Without the cast to float, integer division would give 0 until the requirement is met.
    /// </summary>
    public override float Progress => Math.Clamp((float)_currentEnergy / _energyRequired, 0, 1);
    public override float RemainingCharge => 0;

    public override void Setup(Ability ability)
    {
        base.Setup(ability);
        Keep(_inventoryService.ObserveItemChange(_energyItem).Subscribe(change => Gain(change.Quantity)));
    }

    public override void StartCharging() => _currentEnergy = 0;

    public override void FullyCharge() => _currentEnergy = _energyRequired;

    private void Gain(int energy)
    {
        _currentEnergy += energy;
        // A cast under way keeps its phase, which Idle or Cooldown would otherwise overwrite. With
        // 100 required, going from 40 to 70 gives Cooldown at 0.7.
        if (BaseAbility.State.Phase != AbilityPhase.Casting)
            BaseAbility.State = new AbilityState(IsDone ? AbilityPhase.Idle : AbilityPhase.Cooldown, _currentEnergy, Progress);
    }
}
