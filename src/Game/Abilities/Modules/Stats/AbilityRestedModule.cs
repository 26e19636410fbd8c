using Engine.Content;
using Talvik.Entities;
using Talvik.Stats;

namespace Talvik.Abilities;

/// <summary>Gives heart to a party that comes to rest although it is well.</summary>
public sealed class AbilityRestedModule : AbilityModule
{
    /// <summary>Seconds after which the cards show it. Whether the party is well counts at once.</summary>
    [Authored] private float _delay;

    public override void Activate(BaseStats[] targets)
    {
        if (targets is not [var first, ..] || first.ComponentCache.GetCachedComponent<Character>()?.OwningParty is not { IsWell: true } party) return;
        After(_delay, party.TakeHeart);
    }
}
