namespace Talvik.Abilities;

/// <summary>Whom an ability is for, seen from its owner.</summary>
[Flags]
public enum AbilityTargetType
{
    Enemy = 1,
    Ally = 2,
    Self = 4,
}
