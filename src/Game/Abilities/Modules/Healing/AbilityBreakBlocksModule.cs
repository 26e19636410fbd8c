using Talvik.Stats;

namespace Talvik.Abilities;

/// <summary>Takes the targets' attack blocks away, and leaves their shields.</summary>
public sealed class AbilityBreakBlocksModule : AbilityModule
{
    public override void Activate(BaseStats[] targets)
    {
        foreach (var target in targets) target.BreakAttackBlocks();
    }
}
