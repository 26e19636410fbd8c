using Engine.Content;
using Engine.Injection;
using Engine.Loop;
using Talvik.Fight;
using Talvik.Stats;
using Talvik.StatusEffects;

namespace Talvik.Abilities;

/// <summary>Strikes the first target and every ally of it in the room. Only heroes can cast it, and nothing stops the hits.</summary>
public sealed class AbilityChainDamageModule : AbilityModule
{
    /// <summary>The hit on the first target.</summary>
    public ChainDamageResult TargetResult = new();

    /// <summary>Carries the hit from the first target to each ally. Without one the allies are hit directly.</summary>
    public StatusEffectComboChain? ChainEffect;

    public ProjectileConfig ChainEffectConfig;

    /// <summary>The hit on each ally of the first target.</summary>
    public ChainDamageResult AncillaryResult = new();

    /// <summary>From the first target's feet to where the chains start.</summary>
    [Authored] private Vector3 _offset = Vector3.UnitY;

    [Inject] private readonly CombatService _combatService = null!;

    public override StatusEffectConfig? Leaves => TargetResult.AppliedEffectConfig;

    public override void Activate(BaseStats[] targets)
    {
        if (AbilitySource is not { IsDestroyed: false, Character.Stats: { } caster } || targets is not [var first, ..]) return;
        var allies = _combatService.GetAllies(first);
        TriggerTargetResult(first, caster);
        foreach (var ally in allies) TriggerAncillaryResult(first, ally, caster);
    }

    /// <summary>Whether it is the first or one of the others.</summary>
    internal override float LeastHarmTo(BaseStats target, int before)
    {
        var result = before == 0 ? TargetResult : AncillaryResult;
        return Caster.WeakestHit * result.DamageMultiplier * Caster.GetStatValue(Stat.Attack) * target.ElementFactor(result.DamageType);
    }

    public void TriggerTargetResult(BaseStats target, BaseStats source) =>
        TargetResult.TriggerResult(target, Roll(TargetResult, source)).Detach();

    public void TriggerAncillaryResult(BaseStats comboStartTarget, BaseStats target, BaseStats source) =>
        AncillaryResult.Spread(ChainEffect, ChainEffectConfig, _offset, comboStartTarget, target,
            Roll(AncillaryResult, source));

    private HealthChangedSource Roll(ChainDamageResult result, BaseStats source)
    {
        var attack = result.GenerateAttack(source, this);
        (attack.Ability, attack.AbilityType) = (BaseAbility, BaseAbility.Type);
        return attack;
    }
}

public sealed class ChainDamageResult : ChainResult;
