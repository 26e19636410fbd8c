using Engine.Content;
using R3;
using Talvik.Abilities;
using Talvik.Fight;
using Talvik.Parties;
using Talvik.Roster;
using Talvik.Stats;

namespace Talvik.Conditions;

/// <summary>For a foe's status of which somebody in the squad can make use. It waits while a great blow is wound up.</summary>
public sealed class FoeStatusCondition : StatusCondition
{
    /// <summary>Whoever can make use of it. One of them has to be there.</summary>
    [Authored(Required = true)] private List<CharacterConfig> _usedBy = [];

    protected override float TimeNeeded => 2.5f;

    protected override Observable<BaseStats[]> ObserveFighters() => Service<CombatService>().ObserveActiveEnemies;

    protected override bool IsItsTime() => base.IsItsTime() && !GreatBlows.IsAnyWoundUp(Service<CombatService>())
        && Service<IPartyService>().LocalPlayerPartyValue is { } heroes && Array.Exists(heroes.Members, hero => !hero.Stats.IsDead && _usedBy.Contains(hero.Config));
}
