using Engine.Content;
using R3;
using Talvik.Common.Streams;
using Talvik.Roster;

namespace Talvik.Conditions;

/// <summary>Holds once the player has found one of these heroes.</summary>
public sealed class HeroFoundCondition : GameCondition
{
    [Authored(Required = true)] private List<CharacterConfig> _anyOf = [];

    /// <summary>Only counts who has not been trained yet: nobody says hello who has long been in the squad.</summary>
    [Authored] private bool _untrained;

    public override Observable<bool> ObserveConditionsMet()
    {
        var roster = Service<CharacterService>();
        return _anyOf.Select(hero => roster.ObserveState(hero).Select(state => state.Unlocked && (!_untrained || state.Level == 0)))
            .CombineLatestList().Select(static found => found.Contains(true)).DistinctUntilChanged();
    }
}
