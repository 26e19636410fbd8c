using Engine.Content;
using Talvik.Stats;

namespace Talvik.Abilities;

/// <summary>Lets the next plain attacks bounce off. Whoever has more blocks already keeps them.</summary>
public sealed class AbilityAttackBlockModule : AbilityModule
{
    [Authored] private int _attackBlocks;

    public override void Activate(BaseStats[] targets)
    {
        foreach (var target in targets) target.ModifyAttackBlocks(Math.Max(_attackBlocks - target.AttackBlocks, 0));
    }
}
