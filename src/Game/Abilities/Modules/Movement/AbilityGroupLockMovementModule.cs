namespace Talvik.Abilities;

/// <summary>Keeps every member of the casting party from walking.</summary>
public sealed class AbilityGroupLockMovementModule : AbilityLockMovementModule
{
    public override ModuleLimitation Limitation => ModuleLimitation.SummonSpecific;

    /// <summary>Asked at each cast: the party gets its summon before it has members.</summary>
    private protected override IEnumerable<AbstractAbilitySet> LockedSets =>
        AbilitySource.ComponentCache.GetCachedComponent<PartyAbilitySet>()?.ChildAbilitySets ?? [];
}
