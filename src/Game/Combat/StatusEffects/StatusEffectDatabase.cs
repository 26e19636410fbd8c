using Engine.Content;

namespace Talvik.StatusEffects;

/// <summary>The status effects that testers can give to a hero.</summary>
public sealed class StatusEffectDatabase : Asset
{
    public TestStatusEffect[] TestStatusEffects = [];
}

public struct TestStatusEffect
{
    [Authored(Required = true)] public StatusEffect StatusEffect;
    public float Modifier;
    public bool IsMultiplier;
}
