using Talvik.Abilities;

namespace Talvik.Summons;

/// <summary>A summon's card in the album.</summary>
public sealed class SummonCollectionItemModel(SummonAbility summon, SummonState state)
    : SummonCardModel(summon, state, summon.SummonModule?.SummonPortrait ?? summon.SummonModule?.SummonIcon);
