using Engine.Content;
using R3;
using Talvik.Common.Streams;
using Talvik.Roster;

namespace Talvik.Conditions;

/// <summary>Holds once the player has found one of these heroes.</summary>
public sealed class HeroFoundCondition : GameCondition
{
    [Authored(Required = true)] private List<CharacterConfig> _anyOf = [];

    public override Observable<bool> ObserveConditionsMet()
    {
        var roster = Service<CharacterService>();
        return _anyOf.Select(hero => roster.ObserveState(hero).Select(static state => state.Unlocked)).CombineLatestList()
            .Select(static found => found.Contains(true)).DistinctUntilChanged();
    }
}
