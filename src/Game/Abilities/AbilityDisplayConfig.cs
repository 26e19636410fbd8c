namespace Talvik.Abilities;

/// <summary>What the descriptions of abilities reckon with.</summary>
public struct AbilityDisplayConfig
{
    /// <summary>The defence of the foe that a described blow would hit.</summary>
    public float DefaultDefenseValue;
}
