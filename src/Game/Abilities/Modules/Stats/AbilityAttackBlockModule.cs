using Engine.Content;
using Talvik.Stats;

namespace Talvik.Abilities;

/// <summary>Tops the targets' attack blocks up to a number. Each block stops one basic attack.</summary>
public sealed class AbilityAttackBlockModule : AbilityModule
{
    [Authored] private int _attackBlocks;

    public override void Activate(BaseStats[] targets)
    {
        foreach (var target in targets) target.ModifyAttackBlocks(Math.Max(_attackBlocks - target.AttackBlocks, 0));
    }
}
