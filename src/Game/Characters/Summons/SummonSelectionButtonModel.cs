using Talvik.Abilities;

namespace Talvik.Summons;

/// <summary>A summon among those that can be chosen.</summary>
public sealed class SummonSelectionButtonModel(SummonAbility summon, SummonState state)
    : SummonCardModel(summon, state, summon.SummonModule?.SummonIcon)
{
    public bool Equipped;
    public bool New = state.IsNew;
}
