using R3;
using Talvik.Abilities;
using Talvik.Encounters;
using Talvik.Entities;
using Talvik.Fight;
using Talvik.Parties;

namespace Talvik.Conditions;

/// <summary>
/// Holds while a card shows that there is too little mana for it, charged or not, in a fight that leaves time to read: no great foe is there, and none
/// winds up a blow.
/// </summary>
public sealed class ManaDryCondition : GameCondition
{
    /// <summary>Mana that must be missing, so that the card still shows it when the player looks.</summary>
    private const float LeastMissing = 3;

    public override Observable<bool> ObserveConditionsMet()
    {
        var (combat, party, rooms) = (Service<CombatService>(), Service<IPartyService>(), Service<EncounterService>());
        return Observable.EveryUpdate().Select(_ => combat.ActiveEnemies.Length > 0
            && rooms.CurrentEncounterValue is not { Type: EncounterType.Boss or EncounterType.MiniBoss }
            && party.LocalPlayerPartyValue is { } heroes && Array.Exists(heroes.Members, hero => LacksMana(hero, heroes))
            && MayBreakIn() && !GreatBlows.IsAnyWoundUp(combat)).DistinctUntilChanged();
    }

    private static bool LacksMana(Character hero, Party party) => hero is { Runs: true, Stats.IsIncapacitated: false, AbilitySet.Card: { } card }
        && party.Mana <= card.BaseModule.ManaCost - LeastMissing;
}
