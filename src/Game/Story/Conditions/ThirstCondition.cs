using R3;
using Talvik.Abilities;
using Talvik.Fight;
using Talvik.Parties;

namespace Talvik.Conditions;

/// <summary>
/// Holds while somebody in a fight is low and needs a potion that the squad can drink. Not while a friend heals them, nor while a great
/// blow asks for something else.
/// </summary>
public sealed class ThirstCondition : GameCondition
{
    public override Observable<bool> ObserveConditionsMet()
    {
        var (combat, party) = (Service<CombatService>(), Service<IPartyService>());
        return Observable.EveryUpdate().Select(_ => combat.ActiveEnemies.Length > 0 && MayBreakIn() && !GreatBlows.IsAnyWoundUp(combat)
            && party.LocalPlayerPartyValue is { } squad && Array.Exists(squad.Members, static hero => hero.Stats.NeedsHelp)
            && !Rescue.IsUnderway(squad) && Rescue.HasPotion(squad))
            .DistinctUntilChanged();
    }
}
