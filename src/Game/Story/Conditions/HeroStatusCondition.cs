using R3;
using Talvik.Parties;
using Talvik.Stats;

namespace Talvik.Conditions;

/// <summary>For a hero's status that asks the player for something.</summary>
public sealed class HeroStatusCondition : StatusCondition
{
    protected override float TimeNeeded => 1.5f;

    protected override Observable<BaseStats[]> ObserveFighters() =>
        Service<IPartyService>().ObservePlayerPartyMembers.Select(static heroes => Array.ConvertAll(heroes, static hero => hero.Stats));
}
