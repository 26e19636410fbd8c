using R3;
using Talvik.Abilities;
using Talvik.Fight;
using Talvik.Parties;
using Talvik.Stats;

namespace Talvik.Conditions;

/// <summary>
/// Holds while a foe that was stopped late stands wide open and a card would strike it, as its sign says: players have just earned that.
/// </summary>
public sealed class WideOpeningCondition : GameCondition
{
    /// <summary>Seconds that must be left when whoever explains it has finished.</summary>
    private const float Left = 2.5f;

    public override Observable<bool> ObserveConditionsMet()
    {
        var (combat, parties) = (Service<CombatService>(), Service<IPartyService>());
        return Observable.EveryUpdate().Select(_ => Array.Exists(combat.ActiveEnemies, foe => IsAsked(foe)) && MayBreakIn(isUrgent: true))
            .DistinctUntilChanged();

        bool IsAsked(BaseStats foe) => GreatBlows.IsOpenForDaring(foe) && GreatBlows.InvitesCards(foe, combat) && !GreatBlows.IsAnyWoundUp(combat)
            && GreatBlows.IsAnyCardFor(foe, combat, parties.LocalPlayerPartyValue, Left);
    }
}
