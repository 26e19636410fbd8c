namespace Talvik.Roster;

/// <summary>The number on an ability's card.</summary>
public sealed record AbilityEffectModel(AbilityEffectType EffectType, float EffectValue);

public enum AbilityEffectType
{
    Damage = 0,
    Healing = 1,
}
