using Talvik.Abilities;
using Talvik.Entities;
using Talvik.Roster;
using Talvik.Stats;
using Talvik.StatusEffects;

namespace Talvik.Fight;

/// <summary>The outcome of one request to change a fighter's health.</summary>
public sealed class HealthChangedEvent
{
    /// <summary>The share of the full health from which on a loss or gain is felt.</summary>
    public const float Felt = 0.05f;

    /// <summary>The shares of a foe's full health from which on a card hits as hard as any: those of bosses are long.</summary>
    private const float Heaviest = 0.35f, HeaviestToBosses = 0.12f;

    private const float LeastForce = 0.25f;

    public required HealthChangedSource Source { get; init; }

    /// <summary>The fighter whose health changed.</summary>
    public required BaseStats Target { get; init; }

    /// <summary>By how much the health changed.</summary>
    public float Delta { get; init; }

    /// <summary>
    /// The change before it was limited to the range from 0 to max health. Of whoever leads a fight no more than was lost: players compare numbers
    /// with the bar.
    /// </summary>
    public float UncappedDelta { get; init; }

    /// <summary>How hard a blow was, however little was left for it to take.</summary>
    public float Force { get; init; }

    /// <summary>The health that the target really has less: it may have had less left, or something may keep the rest.</summary>
    public float Lost { get; init; }

    /// <summary>The loss as players read it, as far as the target had that much left, and without regard to that.</summary>
    public float ToldLoss => Lost / Target.Endurance;
    public float ToldHarm => -UncappedDelta / Target.Endurance;

    /// <summary>What a shield kept of it, where some was left that it could not keep.</summary>
    public float Shielded { get; init; }

    /// <summary>A shield took all of it.</summary>
    public bool IsInVain => Delta == 0 && Shielded > 0;

    /// <summary>Somebody else has brought the target down. Things also go by themselves.</summary>
    public bool IsFelled => Target.IsDead && Source.Maker != Target;

    /// <summary>It took a fifth of the target's full health or more.</summary>
    public bool IsGreatHit { get; init; }

    /// <summary>It took enough of a hero's health that the player should see who did it.</summary>
    public bool IsWound => Delta < 0 && Target.IsPlayer() && -Delta >= Felt * Target.GetMaxHealth();

    /// <summary>Part of what a supercharge takes from the foes.</summary>
    public bool IsSuperchargeHit => Delta < 0 && Source.AbilityType == AbilityType.SuperchargeAbility && !Target.IsPlayer();

    /// <summary>Part of what a usual card takes from the foes.</summary>
    public bool IsCardHit => Delta < 0 && Source.AbilityType?.IsUsualCard() == true && !Target.IsPlayer();

    /// <summary>
    /// How hard a card has hit a foe, or what it let burst: from <see cref="LeastForce"/> to 1 for whatever fells it or takes a third of
    /// it. 0 if it was no card.
    /// </summary>
    public float CardForce
    {
        get
        {
            if (!IsCardHit && !IsSuperchargeHit && !IsBurst) return 0;
            float heaviest = EnemyConfig.Of(Target) is { LeadsFight: true } ? HeaviestToBosses : Heaviest;
            return Target.IsDead ? 1 : Math.Clamp(MathF.Sqrt(-Delta / (Target.GetMaxHealth() * heaviest)), LeastForce, 1);
        }
    }

    /// <summary>
    /// The same of a great blow that players have let through, and a hero. What they do wrong is felt as strongly as what they do right.
    /// </summary>
    public float MissForce => IsWound && Source is { IsUnannounced: false, StatusEffect: null, Maker: { } maker } && !maker.IsPlayer()
        ? Math.Clamp(MathF.Sqrt(-Delta / (Target.GetMaxHealth() * Heaviest)), LeastForce, 1) : 0;

    private bool IsBurst => Delta < 0 && Source.IsCombo && !Target.IsPlayer();

    /// <summary>The status effect that the change started, if any.</summary>
    public StatusEffectInstance? StatusEffectAdded { get; init; }

    public bool Dodged { get; init; }
    public bool Blocked { get; init; }

    /// <summary>Whether the target's clique made it harder or softer.</summary>
    public DamageTypeResult DamageTypeResult { get; init; }

    public ElementalType? DamageType => Source.DamageType;
    public bool TriggerCombo => Source.TriggerCombo;
}

/// <summary>How a clique fared against another.</summary>
public enum DamageTypeResult
{
    None = 0,
    Ineffective = 1,
    Effective = 2,
}
