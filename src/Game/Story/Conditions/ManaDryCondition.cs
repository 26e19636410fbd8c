using R3;
using Talvik.Fight;
using Talvik.Parties;

namespace Talvik.Conditions;

/// <summary>Holds from the first time that a fight has left too little mana for two presses of some card, charged or not: then players have seen the bar run low.</summary>
public sealed class ManaDryCondition : GameCondition
{
    public override Observable<bool> ObserveConditionsMet()
    {
        var (combat, party) = (Service<CombatService>(), Service<IPartyService>());
        return Observable.EveryUpdate().Where(_ => combat.ActiveEnemies.Length > 0 && party.LocalPlayerPartyValue is { } heroes && RunsLow(heroes))
            .Take(1).Select(static _ => true).Prepend(false);
    }

    private static bool RunsLow(Party party) => Array.Exists(party.Members, hero =>
        hero is { Runs: true, Stats.IsIncapacitated: false, AbilitySet.Card: { } card } && party.Mana < 2 * card.BaseModule.ManaCost);
}
