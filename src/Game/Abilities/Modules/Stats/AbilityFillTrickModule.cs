using Engine.Content;
using Talvik.Stats;

namespace Talvik.Abilities;

/// <summary>Fills the targets' great tricks up to a share. Whoever has more keeps that.</summary>
public sealed class AbilityFillTrickModule : AbilityModule
{
    [Authored(Min = 0, Max = 1)] private float _share = 0.5f;

    public override void Activate(BaseStats[] targets)
    {
        foreach (var target in targets)
            (target.ComponentCache.GetCachedComponent<AbilitySet>()?.Supercharge?.ChargeModule as AbilitySuperchargeModule)?.FillTo(_share);
    }
}
