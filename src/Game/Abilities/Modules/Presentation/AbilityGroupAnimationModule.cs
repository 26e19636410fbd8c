using Talvik.Stats;

namespace Talvik.Abilities;

/// <summary>Plays an animation on every living member of the casting party. The cast does not wait for it.</summary>
public sealed class AbilityGroupAnimationModule : AbilityAnimationModule
{
    private PartyAbilitySet? _party;

    public override ModuleLimitation Limitation => ModuleLimitation.SummonSpecific;

    public override void Setup(Ability ability)
    {
        base.Setup(ability);
        _party = AbilitySource.ComponentCache.GetCachedComponent<PartyAbilitySet>();
    }

    public override void Activate(BaseStats[] targets)
    {
        if (_party == null || AnimationString.Length == 0) return;
        foreach (var member in _party.ChildAbilitySets)
            if (member.Stats is { IsDead: false }) PlayAnimation(targets, member);
    }
}
