using Talvik.Abilities;
using Talvik.Roster;
using Talvik.Stats;
using Talvik.StatusEffects;

namespace Talvik.Fight;

/// <summary>A request to change a fighter's health: damage or healing.</summary>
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

    /// <summary>Whose work it is. Damage that needs no caster's stats only names the ability's owner.</summary>
    public BaseStats? Maker => Entity ?? AbilitySet?.Stats;

    /// <summary>Below 0 it harms, above 0 it heals.</summary>
    public float Delta { get; set; }

    /// <summary>A blow that came without a sign, so that nobody could answer it.</summary>
    public bool IsUnannounced { get; set; }

    /// <summary>How much it draws the foes' attention.</summary>
    public float ThreatValue { get; set; }

    /// <summary>The clique whose blow it is.</summary>
    public ElementalType? DamageType { get; set; }

    /// <summary>The ability that does it, or that has set off the combo. Lasting damage has none.</summary>
    public Ability? Ability { get; set; }

    /// <summary>
    /// Of the ability that strikes, set by its damage module. Heals and lasting damage have none, even if an ability causes them. Blocks stop
    /// plain attacks only.
    /// </summary>
    public AbilityType? AbilityType { get; set; }

    /// <summary>
    /// A plain blow, a passive ability, lasting damage or a summon's blow, which takes a share of health and has no type: nobody has pressed a card
    /// for it.
    /// </summary>
    public bool ComesByItself => !IsCombo && (StatusEffect != null || (AbilityType is { } type ? !type.IsCard() : AbilitySet != null));

    /// <summary>A card that was pressed strikes, or lets something burst.</summary>
    public bool IsOfCard => !ComesByItself && (AbilityType ?? Ability?.Type)?.IsCard() == true;

    /// <summary>No blow, but a price or an order: nothing makes it smaller.</summary>
    public bool IsCertain => IgnoreDefence && IgnoreEvasion && !ComesByItself;

    public bool Crit { get; set; }

    /// <summary>The target stands open, because its great blow was stopped.</summary>
    public bool HitsOpening { get; set; }

    /// <summary>It strikes twice as hard, since the player has earned that.</summary>
    public bool IsDoubled { get; set; }
    public bool Missed { get; set; }

    /// <summary>A hero gets their breath back after a fight.</summary>
    public bool IsRest { get; set; }

    /// <summary>Potions, meals and rests also bring back what friends cannot heal.</summary>
    public bool ClosesWounds { get; set; }

    /// <summary>Saves a hero who was next to nothing, or about to be.</summary>
    public bool IsRescue { get; set; }

    /// <summary>Also applies to a dead fighter, and revives them.</summary>
    public bool Resurrect { get; set; }

    /// <summary>Skips the evasion roll.</summary>
    public bool IgnoreEvasion { get; set; }
    public bool IgnoreDefence { get; set; }

    /// <summary>The status effect whose damage over time causes this change.</summary>
    public StatusEffect? StatusEffect { get; set; }

    /// <summary>Comes from a combo of status effects.</summary>
    public bool IsCombo { get; set; }

    /// <summary>May set off a combo of status effects.</summary>
    public bool TriggerCombo { get; set; }

    /// <summary>Whether the change is shown as a floating number.</summary>
    public bool DrawText { get; set; } = true;
    public bool PlayHitVFX { get; set; } = true;

    /// <summary>The status effect that the change tries to apply to its target.</summary>
    public StatusEffectConfig? AppliedStatusEffectConfig { get; private set; }

    /// <summary>The source of the applied status effect.</summary>
    public object? AppliedStatusEffectSource { get; private set; }

    public void SetAppliedStatusEffect(object? source, StatusEffectConfig? config)
    {
        AppliedStatusEffectSource = source;
        AppliedStatusEffectConfig = config;
    }
}
