using R3;
using Talvik.Abilities;
using Talvik.Entities;
using Talvik.Fight;
using Talvik.Parties;

namespace Talvik.Conditions;

/// <summary>Holds in a fight while a charged ability waits for nothing but mana, and no foe winds up a blow that asks for all attention.</summary>
public sealed class ManaDryCondition : GameCondition
{
    public override Observable<bool> ObserveConditionsMet()
    {
        var (combat, party) = (Service<CombatService>(), Service<IPartyService>());
        return Observable.EveryUpdate().Select(_ => combat.ActiveEnemies.Length > 0
            && party.LocalPlayerPartyValue is { } heroes && Array.Exists(heroes.Members, WaitsForMana)
            && !GreatBlows.IsAnyWoundUp(combat)).DistinctUntilChanged();
    }

    private static bool WaitsForMana(Character hero) => hero.AbilitySet.ActionList is [_, { } ability, ..]
        && hero is { Runs: true, Stats.IsIncapacitated: false } && ability.AbilityAvailabilityState == AbilityAvailabilityState.NotEnoughMana;
}
