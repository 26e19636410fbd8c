namespace Talvik.Abilities;

/// <summary>What the descriptions of abilities reckon with.</summary>
public struct AbilityDisplayConfig
{
    /// <summary>The defence that ability descriptions assume when they compute damage.</summary>
    public float DefaultDefenseValue;
}
