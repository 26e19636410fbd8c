using Engine.Content;
using R3;
using Talvik.Common.Streams;
using Talvik.Config;
using Talvik.Fight;
using Talvik.Roster;
using Talvik.Squad;

namespace Talvik.Conditions;

/// <summary>Holds once the player has found one of these heroes.</summary>
public sealed class HeroFoundCondition : GameCondition
{
    [Authored(Required = true)] private List<CharacterConfig> _anyOf = [];

    /// <summary>Only counts who has not been trained yet: nobody says hello who has long been in the squad.</summary>
    [Authored] private bool _untrained;

    /// <summary>Only counts who stays at home although the squad has a free place.</summary>
    [Authored] private bool _canJoin;

    public override Observable<bool> ObserveConditionsMet() => _anyOf.Select(ObserveCounts).CombineLatestList()
        .Select(static found => found.Contains(true)).DistinctUntilChanged();

    private Observable<bool> ObserveCounts(CharacterConfig hero)
    {
        var found = Service<CharacterService>().ObserveState(hero).Select(state => state.Unlocked && (!_untrained || state.Level == 0));
        var canJoin = Service<SquadService>().ObserveCurrentSquadCharacters().CombineLatest(
            Service<IConfigService>().ObserveConfig<CombatConfig>(),
            (squad, config) => squad.Count < config.MaxPartySize && !squad.Contains(hero));
        return found.CombineLatest(_canJoin ? canJoin : Observable.Return(true), static (isFound, counts) => isFound && counts);
    }
}
