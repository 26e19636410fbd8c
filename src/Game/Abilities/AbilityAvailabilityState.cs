namespace Talvik.Abilities;

/// <summary>Whether an ability can be cast now, and if not, why.</summary>
public enum AbilityAvailabilityState
{
    Ready = 0,
    AbilityNotReady = 1,
    AbilityDisabled = 2,
    CharacterIsDead = 3,
    NotEnoughMana = 4,
    ThisAbilityIsCasting = 5,
    CannotCastOther = 6,
    NoTargetsInRange = 7,
}
