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

    /// <summary>Only counts who stays at home although the squad has a free place.</summary>
    [Authored] private bool _canJoin;

    public override Observable<bool> ObserveConditionsMet() => _anyOf.Select(ObserveCounts).CombineLatestList()
        .Select(static found => found.Contains(true)).DistinctUntilChanged();

    private Observable<bool> ObserveCounts(CharacterConfig hero) => Service<CharacterService>().ObserveState(hero).CombineLatest(
        Service<SquadService>().ObserveCurrentSquadCharacters(), Service<IConfigService>().ObserveConfig<CombatConfig>(),
        (state, squad, config) => state.Unlocked
            && (!_canJoin || (squad.Count < config.MaxPartySize && !squad.Contains(hero))));
}
