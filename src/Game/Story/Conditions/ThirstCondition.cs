using R3;
using Talvik.Abilities;
using Talvik.Fight;
using Talvik.Parties;

namespace Talvik.Conditions;

/// <summary>Holds while somebody in a fight needs a potion that the squad can drink, and no great blow asks for something else.</summary>
public sealed class ThirstCondition : GameCondition
{
    public override Observable<bool> ObserveConditionsMet()
    {
        var (combat, party) = (Service<CombatService>(), Service<IPartyService>());
        return Observable.EveryUpdate().Select(_ => combat.ActiveEnemies.Length > 0 && MayBreakIn() && !GreatBlows.IsAnyWoundUp(combat)
            && Rescue.HasPotion(party.LocalPlayerPartyValue))
            .DistinctUntilChanged();
    }
}
