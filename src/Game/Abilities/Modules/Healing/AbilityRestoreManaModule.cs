using Engine.Content;
using Talvik.Common.Objects;
using Talvik.Entities;
using Talvik.Stats;

namespace Talvik.Abilities;

/// <summary>Refills the mana of the first target's party.</summary>
public sealed class AbilityRestoreManaModule : AbilityModule
{
    /// <summary>Mana restored as a share of max mana; 0.2 is a fifth.</summary>
    [Authored] private float _maxManaPercentage = 0.2f;

    /// <summary>The share is one of what is missing: the fuller the bar, the less it gets.</summary>
    [Authored] private bool _onlyOfMissing;

    /// <summary>Each member brings an equal part of it: a small squad gets no less than a full one.</summary>
    [Authored] private bool _isShared;

    public override void Activate(BaseStats[] targets)
    {
        if (targets is not [var first, ..] || EngineObjectUtils.IsNull(first)) return;
        if (first.ComponentCache.GetCachedComponent<Character>()?.OwningParty is { } party)
            party.ModifyMana((party.MaxManaValue - (_onlyOfMissing ? party.Mana : 0)) * _maxManaPercentage / (_isShared ? party.Members.Length : 1));
    }
}
