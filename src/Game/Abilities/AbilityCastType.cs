namespace Talvik.Abilities;

/// <summary>Where an ability takes effect.</summary>
public enum AbilityCastType
{
    Target = 0,
    AbilityPosition = 1,
    Self = 2,
}
