namespace Talvik.Abilities;

/// <summary>Casts the effect of a room, such as a shrine's healing.</summary>
public sealed class EncounterAbilitySet : AbstractAbilitySet
{
    private Ability? _encounterEffectInstance;

    /// <summary>Replaces the room's effect; none removes it.</summary>
    public Ability? SetEncounterEffect(Ability? asset)
    {
        if (_encounterEffectInstance != null) RemoveAbility(_encounterEffectInstance);
        return _encounterEffectInstance = asset == null ? null : AddAbility(asset);
    }

    /// <summary>A cutscene does not stop a room.</summary>
    public override AbilityAvailabilityState CanCast(Ability instance)
    {
        if (AbilitiesDisabled) return AbilityAvailabilityState.AbilityDisabled;
        return IsCasting() ? AbilityAvailabilityState.ThisAbilityIsCasting : instance.AbilityAvailabilityState;
    }
}
