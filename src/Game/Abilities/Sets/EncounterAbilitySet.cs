namespace Talvik.Abilities;

/// <summary>Casts what a room does to those inside.</summary>
public sealed class EncounterAbilitySet : AbstractAbilitySet
{
    private Ability? _encounterEffectInstance;

    /// <summary>Takes the place of the effect before. Without one the room does nothing.</summary>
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
