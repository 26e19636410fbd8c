using Engine.Content;
using Talvik.Entities;
using Talvik.Stats;

namespace Talvik.Abilities;

/// <summary>For a party that comes to rest although it is well: more plain hits bounce off its heroes, and its summon is ready.</summary>
public sealed class AbilityRestedModule : AbilityModule
{
    /// <summary>Basic attacks that each hero can stop afterwards.</summary>
    [Authored] private int _attackBlocks;

    public override void Activate(BaseStats[] targets)
    {
        if (targets is not [var first, ..] || first.ComponentCache.GetCachedComponent<Character>()?.OwningParty is not { IsWell: true } party) return;
        foreach (var target in targets) target.ModifyAttackBlocks(Math.Max(_attackBlocks - target.AttackBlocks, 0));
        party.PartySummonAbility?.Recharge();
    }
}
