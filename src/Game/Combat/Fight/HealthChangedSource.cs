using Talvik.Abilities;
using Talvik.Roster;
using Talvik.Stats;
using Talvik.StatusEffects;

namespace Talvik.Fight;

/// <summary>A blow or a heal on its way to somebody.</summary>
public sealed class HealthChangedSource
{
    public HealthChangedSource()
    {
    }

    public HealthChangedSource(BaseStats? entity, float delta)
    {
        Entity = entity;
        Delta = delta;
        ThreatValue = MathF.Abs(delta);
    }

    /// <summary>The fighter who causes the change.</summary>
    public BaseStats? Entity { get; set; }

    /// <summary>Whose ability it comes from, if it comes from one.</summary>
    public AbstractAbilitySet? AbilitySet { get; set; }

    /// <summary>Below 0 it harms, above 0 it heals.</summary>
    public float Delta { get; set; }

    /// <summary>How much it draws the foes' attention.</summary>
    public float ThreatValue { get; set; }

    /// <summary>The element of a blow.</summary>
    public ElementalType? DamageType { get; set; }

    /// <summary>None when no ability causes it. Blocks stop plain attacks only.</summary>
    public AbilityType? AbilityType { get; set; }

    public bool Crit { get; set; }
    public bool Missed { get; set; }

    /// <summary>Reaches the fallen too, and brings them back.</summary>
    public bool Resurrect { get; set; }

    /// <summary>Nobody dodges it.</summary>
    public bool IgnoreEvasion { get; set; }
    public bool IgnoreDefence { get; set; }

    /// <summary>The lasting harm that this is one step of.</summary>
    public StatusEffect? StatusEffect { get; set; }

    /// <summary>May set off a combo of status effects.</summary>
    public bool TriggerCombo { get; set; }

    /// <summary>The number is shown.</summary>
    public bool DrawText { get; set; } = true;
    public bool PlayHitVFX { get; set; } = true;

    /// <summary>Left behind on whoever is hit.</summary>
    public StatusEffectConfig? AppliedStatusEffectConfig { get; private set; }

    /// <summary>The source of the applied status effect.</summary>
    public object? AppliedStatusEffectSource { get; private set; }

    public void SetAppliedStatusEffect(object? source, StatusEffectConfig? config)
    {
        AppliedStatusEffectSource = source;
        AppliedStatusEffectConfig = config;
    }
}
