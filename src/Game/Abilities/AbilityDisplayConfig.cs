namespace Talvik.Abilities;

/// <summary>Settings for the descriptions of abilities.</summary>
public struct AbilityDisplayConfig
{
    /// <summary>The defence that ability descriptions assume when they compute damage.</summary>
    public float DefaultDefenseValue;
}
