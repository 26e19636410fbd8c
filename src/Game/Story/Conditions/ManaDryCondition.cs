using R3;
using Talvik.Abilities;
using Talvik.Encounters;
using Talvik.Fight;
using Talvik.Parties;

namespace Talvik.Conditions;

/// <summary>
/// Holds while there is too little mana for two presses of some card, charged or not, in a fight that leaves time to read: no great foe is there, and none
/// winds up a blow. So players hear of the bar before they miss it, or at the latest when a card is too dear for the first time.
/// </summary>
public sealed class ManaDryCondition : GameCondition
{
    public override Observable<bool> ObserveConditionsMet()
    {
        var (combat, party, rooms) = (Service<CombatService>(), Service<IPartyService>(), Service<EncounterService>());
        return Observable.EveryUpdate().Select(_ => combat.ActiveEnemies.Length > 0
            && rooms.CurrentEncounterValue is not { Type: EncounterType.Boss or EncounterType.MiniBoss }
            && party.LocalPlayerPartyValue is { } heroes && Lacks(heroes, presses: 2) && MayBreakIn(isUrgent: Lacks(heroes, presses: 1))
            && !GreatBlows.IsAnyWoundUp(combat)).DistinctUntilChanged();
    }

    private static bool Lacks(Party party, int presses) => Array.Exists(party.Members, hero =>
        hero is { Runs: true, Stats.IsIncapacitated: false, AbilitySet.Card: { } card } && party.Mana < presses * card.BaseModule.ManaCost);
}
