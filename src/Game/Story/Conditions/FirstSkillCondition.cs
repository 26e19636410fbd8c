using Engine.Content;
using R3;
using Talvik.Roster;
using Talvik.SkillTree;

namespace Talvik.Conditions;

/// <summary>Holds while a hero who has learnt nothing yet has a skill point to spend.</summary>
public sealed class FirstSkillCondition : GameCondition
{
    [Authored(Required = true)] private CharacterConfig _hero = null!;

    public override Observable<bool> ObserveConditionsMet()
    {
        var skills = Service<SkillTreeService>();
        return skills.ObserveSkillTreeState(_hero).CombineLatest(Service<CharacterService>().ObserveState(_hero),
            (learnt, _) => learnt.SkillPointsSpent == 0 && skills.GetSkillPoints(_hero) > 0).DistinctUntilChanged();
    }
}
