namespace Talvik.Roster;

/// <summary>The number on an ability's card.</summary>
public sealed record AbilityEffectModel(AbilityEffectType EffectType, float EffectValue)
{
    /// <summary>Several get as much.</summary>
    public bool IsForEach { get; init; }
}

public enum AbilityEffectType
{
    Damage = 0,
    Healing = 1,
}
