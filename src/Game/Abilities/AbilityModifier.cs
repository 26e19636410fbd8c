using Engine.Content;

namespace Talvik.Abilities;

/// <summary>A skill that adds a module to one of its owner's abilities.</summary>
public sealed class AbilityModifier : Asset
{
    /// <summary>The ability's name as players read it.</summary>
    public string NameOfModifiedAbility = "";
    public string Name = "";
    public string Description = "";

    /// <summary>Describes what the next level of this modifier adds.</summary>
    public string NextLevelDescription = "";

    /// <summary>When the module runs.</summary>
    public AbilityModifierType Type;
    [Authored(Required = true)] public AbilityModule Module = null!;
}

public enum AbilityModifierType
{
    OnCast = 0,
    OnChannel = 1,
    OnTrigger = 2,
}
