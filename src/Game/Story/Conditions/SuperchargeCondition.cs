using R3;
using Talvik.Abilities;
using Talvik.Fight;
using Talvik.Parties;
using Talvik.Stats;

namespace Talvik.Conditions;

/// <summary>Holds in a calm moment of a fight in which somebody's card shows a yellow bolt: players wonder at once what that is.</summary>
public sealed class SuperchargeCondition : GameCondition
{
    /// <summary>Seconds since the last explanation. Whoever is told later has spent the bolt by then.</summary>
    private const double Soon = 8;

    public override Observable<bool> ObserveConditionsMet()
    {
        var (combat, party) = (Service<CombatService>(), Service<IPartyService>());
        return Observable.EveryUpdate().Select(_ => combat.ActiveEnemies.Length > 0
            && !GreatBlows.IsAnyWoundUp(combat) && !GreatBlows.IsAnyOpen(combat) && party.LocalPlayerPartyValue is { } squad
            && Array.Exists(squad.Members, static hero => hero.ReadyCard is { Type: AbilityType.SuperchargeAbility })
            && MayBreakIn(isUrgent: true, Soon) && Array.Exists(combat.ActiveEnemies, static foe => IsWorthy(foe)))
            .DistinctUntilChanged();
    }

    /// <summary>The first great trick is not to be wasted on small fry, nor on whoever falls to anything.</summary>
    private static bool IsWorthy(BaseStats foe) => foe is { IsDead: false, IsThing: false, HealthShare: > 0.5f } && GreatBlows.Of(foe).Any();
}
