using Engine.Loop;
using Engine.Objects;
using Talvik.Abilities;
using Talvik.Fight;
using Talvik.Roster;
using Talvik.Stats;

namespace Talvik.StatusEffects;

/// <summary>One hit of a combo or of chain damage. It is rolled at once and lands later.</summary>
public abstract class ChainResult
{
    /// <summary>Seconds of game time before the hit lands, or before its chain starts.</summary>
    public float Delay;

    /// <summary>The clique whose hit it is.</summary>
    public ElementalType? DamageType;

    /// <summary>Factor on the attacker's attack.</summary>
    public float DamageMultiplier;

    /// <summary>The status effect that the hit leaves behind.</summary>
    public StatusEffectConfig? AppliedEffectConfig;

    /// <summary>Shown at the feet of whoever is hit.</summary>
    public AbilityVisualEffectOneShot? VisualEffectPrefab;

    /// <param name="effectSource">Counts as the source of the status effect.</param>
    public HealthChangedSource GenerateAttack(BaseStats source, object effectSource)
    {
        var attack = source.GenerateAttack(DamageMultiplier);
        attack.DamageType = DamageType;
        attack.DrawText = attack.Delta != 0;
        if (AppliedEffectConfig?.StatusEffect != null) attack.SetAppliedStatusEffect(effectSource, AppliedEffectConfig);
        return attack;
    }

    public async Task TriggerResult(BaseStats target, HealthChangedSource attack)
    {
        await Wait.Seconds(Delay);
        Land(target, attack);
    }

    /// <summary>Lands on an ally of the first target: carried there by the chain, or directly if there is none.</summary>
    /// <param name="offset">From the first target's feet to where the chain starts.</param>
    public void Spread(StatusEffectComboChain? chain, ProjectileConfig flight, Vector3 offset, BaseStats first, BaseStats target,
        HealthChangedSource attack)
    {
        (chain == null ? TriggerResult(target, attack) : TriggerChainResult()).Detach();

        async Task TriggerChainResult()
        {
            await Wait.Seconds(Delay);
            if (first.IsDestroyed) return;
            var start = first.Transform.Position + offset;
            chain.Copy(start, Quaternion.Identity).Setup(flight, start, target, () => Land(target, attack));
        }
    }

    private void Land(BaseStats target, HealthChangedSource attack)
    {
        if (target.IsDestroyed) return;
        VisualEffectPrefab?.Copy(target.Transform.Position, Quaternion.Identity).SetupVFX();
        target.ModifyHealth(attack);
    }
}
