using Talvik.Stats;

namespace Talvik.Abilities;

/// <summary>Takes the targets' shields and attack blocks away.</summary>
public sealed class AbilityBreakShieldModule : AbilityModule
{
    public override void Activate(BaseStats[] targets)
    {
        foreach (var target in targets)
        {
            target.ModifyShield(-target.Shield);
            target.BreakAttackBlocks();
        }
    }
}
