using R3;
using Talvik.Abilities;
using Talvik.Fight;
using Talvik.Parties;

namespace Talvik.Conditions;

/// <summary>
/// Holds in a fight in which somebody's card shows a yellow bolt, as soon as anybody may speak. Players wonder at once what that is, and whoever is
/// told later has spent it by then.
/// </summary>
public sealed class SuperchargeCondition : GameCondition
{
    /// <summary>Seconds since the last explanation.</summary>
    private const double Soon = 2;

    public override Observable<bool> ObserveConditionsMet()
    {
        var (combat, party) = (Service<CombatService>(), Service<IPartyService>());
        return Observable.EveryUpdate().Select(_ => combat.ActiveEnemies.Length > 0 && party.LocalPlayerPartyValue is { } squad
            && Array.Exists(squad.Members, static hero => hero.ReadyCard is { Type: AbilityType.SuperchargeAbility })
            && MayBreakIn(isUrgent: true, Soon)).DistinctUntilChanged();
    }
}
