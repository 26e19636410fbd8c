using Engine.Content;
using Talvik.Entities;
using Talvik.Stats;

namespace Talvik.Abilities;

/// <summary>
/// For a party that has come to rest: the supercharge that lacked most is ready, and so is the summon. Everybody is glad.
/// </summary>
public sealed class AbilityRestedModule : AbilityModule
{
    /// <summary>Seconds after which the cards show it.</summary>
    [Authored] private float _delay;

    public override void Activate(BaseStats[] targets)
    {
        if (targets is not [var first, ..] || first.ComponentCache.GetCachedComponent<Character>()?.OwningParty is not { } party) return;
        After(_delay, () =>
        {
            party.NextCharged?.AbilitySet.Supercharge!.Recharge();
            party.PartySummonAbility?.Recharge();
            party.Cheer(atLength: true);
        });
    }
}
