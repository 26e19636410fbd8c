using Engine.Content;
using Talvik.Fight;
using Talvik.Stats;

namespace Talvik.Abilities;

/// <summary>Base of the modules that heal. The dead cannot be healed.</summary>
public abstract class AbilityHealingModule : AbilityModule
{
    /// <summary>Seconds before the heal.</summary>
    [Authored] private protected float _healDelay;

    /// <summary>Threat that each healed point raises among the foes.</summary>
    [Authored] private float _threatMultipler = 0.5f;

    public override float SecondsTo(BaseStats target) => _healDelay;

    private protected void Heal(BaseStats target, float amount)
    {
        bool saves = target.AwaitsRescue;
        if (saves) amount = MathF.Max(amount, target.NeededToSave);
        target.EndRescue();
        var heal = new HealthChangedSource(AbilitySource.Stats, amount)
        {
            AbilitySet = AbilitySource,
            Ability = BaseAbility,
            IsRescue = saves,
            ClosesWounds = AbilitySource is PartyAbilitySet,
        };
        heal.ThreatValue *= _threatMultipler;
        AbilitySource.OnHeal(target.ModifyHealth(heal));
    }
}
