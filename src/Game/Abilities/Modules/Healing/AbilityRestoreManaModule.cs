using Engine.Content;
using Engine.Injection;
using Talvik.Common.Objects;
using Talvik.Entities;
using Talvik.Fight;
using Talvik.Parties;
using Talvik.Stats;

namespace Talvik.Abilities;

/// <summary>Refills the mana of the first target's party.</summary>
public sealed class AbilityRestoreManaModule : AbilityModule
{
    /// <summary>
    /// How much less the fallen count among whom it is shared: else the rest could soon pay for no card. With more nobody would be missed.
    /// </summary>
    private const float Fallen = 0.5f;

    /// <summary>Mana restored as a share of max mana; 0.2 is a fifth.</summary>
    [Authored] private float _maxManaPercentage = 0.2f;

    /// <summary>
    /// How much less a fuller bar gets: 0 for no less, 1 for a share of what is missing, 2 for a quarter when half is missing. So an empty one is
    /// soon enough for a card, and a full one is worth saving.
    /// </summary>
    [Authored(Min = 0)] private float _fades;

    /// <summary>
    /// Each member brings an equal part of it: a small squad gets no less than a full one. Whoever still stands brings more once others have fallen.
    /// Foes who press leave them less time for that.
    /// </summary>
    [Authored] private bool _isShared;

    [Inject] private readonly CombatService _combatService = null!;

    public override void Activate(BaseStats[] targets)
    {
        if (targets is not [var first, ..] || EngineObjectUtils.IsNull(first)) return;
        if (first.ComponentCache.GetCachedComponent<Character>()?.OwningParty is not { } party) return;
        party.ModifyMana(FindGain(party));
    }

    /// <summary>What this party would get now, whether or not it has room for that.</summary>
    public float FindGain(Party party)
    {
        float missing = Math.Clamp(1 - party.Mana / party.MaxManaValue, 0, 1);
        float sharers = party.Members.Length - Fallen * party.Members.Count(static member => member.Stats.IsDead);
        float share = _isShared ? _combatService.Breath / sharers : 1;
        return share * party.MaxManaValue * _maxManaPercentage * MathF.Pow(missing, _fades);
    }
}
