using Engine.Content;
using Engine.Loop;
using Talvik.Abilities;
using Talvik.Entities;
using Talvik.Fight;
using Talvik.Roster;
using Talvik.Stats;

namespace Talvik.StatusEffects;

/// <summary>
/// What happens when a hit of a clique meets a status effect, or when whoever has one gets dizzy: one more hit on the target, and one on each of
/// its allies.
/// </summary>
public sealed class StatusEffectCombo : Asset
{
    /// <summary>The share of a great boss's full health that a burst takes which players have planned.</summary>
    private const float OfGreatBoss = 0.03f;

    public string EffectName = "";

    /// <summary>The status effect that the target must have.</summary>
    public StatusEffect? RequiredStatusEffect;

    /// <summary>The clique whose hit sets the combo off. Left out, whoever makes the target dizzy does.</summary>
    public ElementalType? RequiredElementalType;

    /// <summary>The hit on the target.</summary>
    public StatusEffectComboResult TargetResult = new();

    /// <summary>Carries the hit from the target to each ally. Without one the allies are hit directly.</summary>
    public StatusEffectComboChain? ChainEffect;

    public ProjectileConfig ChainEffectConfig;

    /// <summary>The hit on each ally of the target.</summary>
    public StatusEffectComboResult AncillaryResult = new();

    /// <summary>From the target's feet to where the chains start.</summary>
    [Authored] private Vector3 _offset = Vector3.UnitY;

    /// <summary>The combo ends the status effect on its target. Without this it can follow again and again.</summary>
    [Authored] private bool _usesUp;

    /// <param name="by">The ability that has set it off.</param>
    /// <param name="harder">By how much more than usual it takes.</param>
    public void TriggerTargetResult(BaseStats target, BaseStats source, Ability? by, float harder)
    {
        if (_usesUp && RequiredStatusEffect != null) target.StatusEffects?.RemoveStatusEffect(RequiredStatusEffect);
        var attack = Roll(TargetResult, source, by);
        attack.Delta *= harder;
        if (RequiredElementalType == null && EnemyConfig.Of(target) is { IsBoss: true })
            attack.Delta = -GreatBlows.Deepen(target, -attack.Delta, OfGreatBoss);
        TargetResult.TriggerResult(target, attack).Detach();
    }

    /// <param name="by">The ability that has set it off.</param>
    public void TriggerAncillaryResult(BaseStats comboStartTarget, BaseStats target, BaseStats source, Ability? by)
    {
        if (AncillaryResult is { DamageMultiplier: 0, AppliedEffectConfig: null }) return;
        AncillaryResult.Spread(ChainEffect, ChainEffectConfig, _offset, comboStartTarget, target, Roll(AncillaryResult, source, by));
    }

    private HealthChangedSource Roll(StatusEffectComboResult result, BaseStats source, Ability? by)
    {
        var attack = result.GenerateAttack(source, this);
        (attack.IsCombo, attack.Ability) = (true, by);
        return attack;
    }
}

public sealed class StatusEffectComboResult : ChainResult;
