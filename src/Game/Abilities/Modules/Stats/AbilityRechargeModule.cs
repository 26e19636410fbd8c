using Talvik.Stats;

namespace Talvik.Abilities;

/// <summary>Makes the targets' own abilities ready again. A supercharge has to be earned.</summary>
public sealed class AbilityRechargeModule : AbilityModule
{
    public override void Activate(BaseStats[] targets)
    {
        foreach (var target in targets)
            foreach (var ability in target.ComponentCache.GetCachedComponent<AbilitySet>()?.Abilities ?? [])
                if (ability.Type.IsUsualCard()) ability.Recharge(by: Caster);
    }
}
