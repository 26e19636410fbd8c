/*
 * Makes an ability ready only while its potion has charges and the cooldown timer in the party's
 * ability set is done. Modules of one party share that timer, so one cast holds up the others.
 * Setup must run first: it finds the set and starts watching the charges.
 */
using Engine.Content;
using Engine.Injection;
using R3;
using Talvik.Inventory;
using Talvik.Potions;

namespace Talvik.Abilities;

/// <summary>Each cast drinks a potion. Then all potions of the party rest for a while.</summary>
public sealed class PotionChargeModule : AbilityChargeModule
{
    [Authored(Required = true)] private PotionItemDefinition _potionItemDefinition = null!;

    [Inject] private readonly PotionsService _potionsService = null!;

    private PartyAbilitySet _partyAbilitySet = null!;
    private bool _havePotionCharges;

    public PotionItemDefinition PotionItemDefinition => _potionItemDefinition;

    public override bool IsShared => true;
    public override bool IsDone => _havePotionCharges && _partyAbilitySet.PotionsCooldownTimer.IsDone;
    public override float Progress => _havePotionCharges ? _partyAbilitySet.PotionsCooldownTimer.Progress : 0;
    /// <summary>
    /// With no charges this is 0, as is Progress, so 0 seconds left doesn't mean ready; IsDone
    /// tells.
    /// </summary>
    public override float RemainingCharge => _havePotionCharges ? _partyAbilitySet.PotionsCooldownTimer.RemainingSeconds : 0;

    public override void Setup(Ability ability)
    {
        base.Setup(ability);
        // Any other kind of source fails here, before a cast could use up a charge.
        _partyAbilitySet = AbilitySource as PartyAbilitySet
            ?? throw new InvalidOperationException($"Only a party drinks '{ability}', not '{AbilitySource.Object}'.");
        Keep(_potionsService.ObserveRemainingCharges(_potionItemDefinition).Subscribe(charges => _havePotionCharges = charges > 0));
    }

    public override void StartCharging()
    {
        _potionsService.UseCharge(_potionItemDefinition);
        _partyAbilitySet.TriggerPotionCooldown();
    }

    public override void FullyCharge() => _partyAbilitySet.ClearPotionsCooldown();

    public override void Cancel() => _partyAbilitySet.ClearPotionsCooldown();
}
